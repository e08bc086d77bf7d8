using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Kestrane.Rules;
using Kestrane.Tolvik;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>
/// Checks customised content before players can connect. A broken event, offer or trigger is logged and left out; any other broken file is
/// replaced by the server's own. If a <see cref="ground"/> file is broken, the server doesn't start; if only an event's part of it is, the event
/// is left out.
/// </summary>
internal sealed class ContentCheck(Content content, ServerOptions options, Features features, Database database, ILogger<ContentCheck> log)
{
    private static readonly string[] ground =
        ["catalog", "title-data", "multipliers", "islands", "new-player", "outcomes", "liveops/calendar"];

    /// <summary>The folder of an event that also holds the characters for all players, so it can't be left out.</summary>
    private const string SHARED_FOLDER = "characters";

    private const string ALBUM_FOLDER = "album";

    private const string ODD_ENTRY = "An entry can't be meant like that";

    /// <summary>The field that items of each class must have in their data, because the game can't use them without it.</summary>
    private static readonly Dictionary<string, string> neededData = new()
    {
        [Catalog.GIFT_CLASS] = "ItemId",
        [CardPacks.TICKET] = "PackId",
        ["MiniGameTicket"] = "GameId",
        ["PromotionGameTicket"] = "GameId",
        [BoosterTickets.ANY] = "AddedDuration",
    };

    /// <summary>More things than anybody puts into one item. Each is given by itself, so that far more would keep the server busy for ever.</summary>
    private const int MOST_PARTS = 1000;

    /// <summary>More levels than anybody reaches. The game's map has an island for each.</summary>
    private const int MOST_LEVELS = 500;

    private readonly Content own = new(ServerOptions.OwnContent);

    /// <exception cref="BrokenContentException">The server can't start with this content.</exception>
    public async Task Run()
    {
        if (!Directory.Exists(options.ContentFolder))
            throw new BrokenContentException($"There is no content: the folder {options.ContentFolder} doesn't exist.");

        content.ReplaceUnreadable<CatalogFile>("catalog");
        content.ReplaceUnreadable<TitleData.TitleDataFile>("title-data");

        // Most events have packs among their prizes. Players without an album get the prizes' backups, but the packs have to be known.
        if (content.AddMissing<CatalogFile>(ALBUM_FOLDER, "catalog"))
            log.LogError("The packs of cards are taken from the server's own content. There is no {Folder}/catalog.json", ALBUM_FOLDER);
        Build(typeof(TitleData));
        Check("title-data", FindProblem(features.Get<TitleData>()));

        // Other files would be blamed for what these lack.
        CheckAhead<NewPlayerFile>("new-player", FindProblem);
        CheckAhead<IslandsFile>("islands", FindProblem);

        foreach (Type type in features.Classes.Where(type => Takes(type, typeof(Content), typeof(EventFrame))))
            Build(type);
        foreach (Type type in features.Classes.Where(type => Takes(type, typeof(TitleData))))
            Build(type, "title-data");

        foreach ((string file, string problem) in content.Unreadable)
            LeaveOutEvents(file, problem);

        Check("islands", FindProblem(features.Get<IslandStores>()));
        if (content.Get<NewPlayerFile>("new-player").Tutorial)
            Check("title-data", features.Get<Tutorial>().FindProblem());
        Check("catalog", FindProblem(features.Get<Catalog>()));
        Check("multipliers", Prizes.FindProblem(features.Get<Prizes>().Multipliers));

        // Markets look at all offers when they begin, so a broken one would take them along.
        LeaveOutOffers(features.Get<Shop>());
        foreach (TimedEvent known in features.Get<TimedEvents>().All.Where(known => !content.IsReplaced(known.File)))
            Check(known.File, FindProblem(known) ?? await Rehearse(known));

        ReportSmallFaults();
    }

    private static bool Takes(Type type, params Type[] sources) => type.GetConstructors().SelectMany(constructor => constructor.GetParameters())
        .Any(parameter => sources.Contains(parameter.ParameterType));

    /// <summary>Leaves out the events in the folder of a broken file.</summary>
    private void LeaveOutEvents(string file, string problem)
    {
        problem = PlainWords.Say(problem);
        string? folder = Path.GetDirectoryName(file);
        string[] events =
            [.. features.Get<TimedEvents>().All.Select(known => known.File).Where(known => Path.GetDirectoryName(known) == folder).Distinct()];
        if (events.Length == 0 || folder == SHARED_FOLDER)
            throw new BrokenContentException($"The content in {options.ContentFolder} can't be used. {file}: {problem}");

        foreach (string left in events)
            content.Replace(left);
        log.LogError("The events in the folder {Folder} are left out. {File}: {Problem}", folder, file, problem);
    }

    private void LeaveOutOffers(Shop shop)
    {
        Dictionary<Goods, string> broken = [];
        foreach (Goods goods in shop.All)
        {
            if (FindProblem(goods) is { } problem)
                broken.Add(goods, problem);
        }

        shop.LeaveOut(broken.Keys);
        foreach (string file in content.LostFiles)
            log.LogError("A whole file is left out, with all its entries. {Problem}", PlainWords.Say(file));
        foreach (string entry in content.BrokenEntries.Concat(broken.Select(entry => $"store.json, {entry.Key.Terms.Id}: {entry.Value}")))
            log.LogError("An entry is left out. {Problem}", PlainWords.Say(entry));
    }

    /// <summary>Logs what the classes that read the content have left out or replaced themselves.</summary>
    private void ReportSmallFaults()
    {
        // Nothing else misses a file with goods, items or settings, because those of other features have the same name.
        foreach (string folder in Directory.GetDirectories(ServerOptions.OwnContent).Select(Path.GetFileName).OfType<string>()
            .Where(folder => !Directory.Exists(Path.Combine(options.ContentFolder, folder))))
            log.LogError("A folder is missing, with all that usually stands in it. There is no \"{Folder}\"", folder);
        foreach (string setting in features.Get<TitleData>().Borrowed)
            log.LogError("A setting is taken from the server's own content. title-data.json: \"{Setting}\" is missing or has the wrong type",
                setting);
        if (features.Get<TitleData>().IsPriceOfNamesBorrowed)
            log.LogError("The price of a name is taken from the server's own content. title-data.json, {Setting}: "
                + "It is at least 0, and in \"{Gems}\" or \"{Coins}\"", Profiles.RULES, Currencies.GEMS, Currencies.COINS);
        foreach (string setting in features.Get<TitleData>().LeftOut)
            log.LogError("A group's setting is left out. "
                + "title-data.json, {Setting} is unknown, has the wrong type, or must be the same for all players", setting);
        foreach (string problem in features.Get<UnlockPrizes>().Items.Distinct().Select(features.Get<Catalog>().FindMissing).OfType<string>())
            log.LogError("What a level brings is left out. {Problem}", problem);
        foreach (CatalogItem item in features.Get<Catalog>().Items.Where(item => item.ItemClass != Catalog.TREASURE_CLASS))
        {
            if (FindIdle(item.Bundle.BundledVirtualCurrencies.Keys) is { } idle)
                log.LogError("A prize is never given. catalog.json, {Item}: Only pillars and buildings bring \"{Currency}\"", item.ItemId, idle);
        }
        foreach (string id in own.Get<CatalogFile>("catalog").Collectables.Select(treasure => treasure.Id)
            .Where(id => !features.Get<Catalog>().Has(id)))
            log.LogError("A treasure lies on no pillar. catalog.json: There is no \"{Treasure}\"", id);
        foreach (string problem in features.Get<EventCalendar>().Ids.Select(FindUnknownEvent).OfType<string>())
            log.LogError("A part of the calendar is left out. liveops/calendar.json: {Problem}", problem);
        var fields = new FieldCheck(content, options);
        Report("A name leads nowhere", fields.FindProblems);
        Report("The game can't read a file", fields.FindBrokenFiles);
        Report("A page lacks something", features.Get<OddsPages>().FindProblems);
        Report(ODD_ENTRY, () =>
        {
            foreach (Func<IEnumerable<string>> check in features.Get<OddEntries>().ListChecks(content))
                Report(ODD_ENTRY, check);
            return [];
        });
        foreach (string trigger in content.IdleTriggers.Keys.Order(StringComparer.Ordinal))
            log.LogError("A trigger is left out. {Problem}", trigger);
        foreach (string amount in content.NegativeAmounts.Keys.Order(StringComparer.Ordinal))
            log.LogError("An amount below 0 is left out. {Problem}", amount);
    }

    /// <summary>Logs what looks wrong. Content that can be played is never refused because this look at it fails.</summary>
    private void Report(string kind, Func<IEnumerable<string>> find)
    {
        try
        {
            foreach (string problem in find())
                log.LogError("{Kind}. {Problem}", kind, PlainWords.Say(problem));
        }
        catch (Exception exception)
        {
            log.LogError(exception, "The content couldn't be looked through for small mistakes");
        }
    }

    /// <param name="read">The file to blame if the class fails without having read a file itself.</param>
    private void Build(Type type, string? read = null)
    {
        while (true)
        {
            content.LastRead = read;
            try
            {
                features.Get(type);
                return;
            }
            catch (Exception exception) when (content.LastRead is { } name)
            {
                Replace(name, exception.Message, exception);
            }
        }
    }

    private void CheckAhead<T>(string name, Func<T, string?> findProblem) where T : class
    {
        try
        {
            Check(name, findProblem(content.Get<T>(name)));
        }
        catch (InvalidDataException exception)
        {
            Replace(name, exception.Message, exception);
        }
    }

    private void Check(string name, string? problem)
    {
        if (problem != null)
            Replace(name, problem);
    }

    /// <summary>Replaces a broken file by the server's own.</summary>
    /// <exception cref="BrokenContentException">It is a <see cref="ground"/> file, or there is no other to replace it.</exception>
    private void Replace(string name, string problem, Exception? exception = null)
    {
        string file = PlainWords.Say(problem.Contains(".json", StringComparison.Ordinal) ? problem : $"{name}.json: {problem}");
        if (ground.Contains(name) || !content.Replace(name))
        {
            // It may lack what stands in a file that can't be read.
            IEnumerable<string> causes = content.Unreadable.Select(unreadable => $"{unreadable.Key}: {PlainWords.Say(unreadable.Value)}");
            throw new BrokenContentException(
                $"The content in {options.ContentFolder} can't be used. {string.Join("; ", causes.Append(file))}", exception);
        }

        log.LogError("Part of the content is left out. {Problem}", file);
    }

    /// <summary>Returns an error in the settings that would keep every game from starting, or make calls of all players fail.</summary>
    private string? FindProblem(TitleData settings)
    {
        try
        {
            var economy = new Economy(settings);
            if (economy.Energy is { PeriodSeconds: < 1 } or { StepsPerPeriod: < 1 } or { Cap: < 1 })
                return "\"max_energy\", \"energy_regeneration_time\" and \"energy_regeneration_amount\" are at least 1";

            if (settings.Texts.FirstOrDefault(setting => !TitleData.HasBets(setting.Key, setting.Value)).Key is { } table)
                return $"\"{table}\" has no bets for some levels, or one below 1";

            if (settings.Read<Dictionary<string, float>>("slot") is not { } reel || !reel.ContainsKey("spin_time")
                || !reel.ContainsKey("slow_spin_ratio"))
                return "\"slot\" needs a \"spin_time\" and a \"slow_spin_ratio\"";

            if (settings.Read<List<Challenge>>("gameplay_challenges")
                .Exists(challenge => challenge.Goal < 1 || challenge.SpeedArr?.Exists(speed => speed <= 0f) == true))
                return "Each of the \"gameplay_challenges\" has a \"Goal\", and its speeds are above 0";

            _ = new Regex(Profiles.ReadRules(settings).Regex);
            if (settings.Read<IslandSettings>("island") is { FinishNowPrice: < 0 } or { RepairRatio: < 0 })
                return "No price in \"island\" is below 0";

            var update = settings.Read<JsonObject>("update_application");
            return Version.TryParse($"{update["vrell_version"]}", out _)
                && $"{update["oldest_version"]}" is var oldest && (oldest == "" || Version.TryParse(oldest, out _))
                ? null : "The versions in \"update_application\" are written like 1.0.0";
        }
        catch (Exception exception) when (exception is JsonException or InvalidDataException or ArgumentException)
        {
            return exception.Message;
        }
    }

    /// <summary>
    /// Returns an error if a currency is missing. The game needs a balance for each one, also for those that are newer than the content.
    /// </summary>
    private string? FindProblem(NewPlayerFile newPlayer) =>
        own.Get<NewPlayerFile>("new-player").Currencies.Except(newPlayer.Currencies).FirstOrDefault() is { } missing
            ? $"The currency \"{missing}\" is missing"
            : newPlayer.Balances.Values.Any(amount => amount < 0) ? "Nobody begins with less than 0"
            : newPlayer.Characters.Count == 0 ? "New players choose one of the \"characters\", and there are none" : null;

    private static string? FindProblem(IslandsFile islands) =>
        islands.MaxLevel is < 1 or > MOST_LEVELS ? $"\"maxLevel\" is {islands.MaxLevel}, and has to be 1 to {MOST_LEVELS}"
        : islands.Prices.Count == 0 ? "The \"prices\" hold at least that of the first island"
        : islands.PrizeParts?.Values.Any(part => part <= 0) == true ? "Each of the \"prizeParts\" is above 0" : null;

    /// <summary>
    /// Returns an error if none of the server's own islands has as many buildings. The game shows one that does, and players couldn't finish any
    /// other. Which of them belongs to a level changes with each new island.
    /// </summary>
    private string? FindProblem(IslandStores islands)
    {
        HashSet<int> sizes = [.. own.Get<IslandsFile>("islands").Themes.Select(theme => theme.Buildings.Count)];
        for (int level = 1; level < islands.MaxLevel; level++)
        {
            IslandStore island = islands[level];
            if (!sizes.Contains(island.Items.Count))
                return $"The island of level {level} has {island.Items.Count} buildings, and no island of the game has as many";

            KeyValuePair<string, long>[] rewards =
                [.. island.Items.SelectMany(item => item.CustomData.Rewards.Concat(item.CustomData.RepairRewards)), .. island.Metadata.Rewards];
            if (features.Get<Catalog>().FindUnknown(rewards.Select(reward => reward.Key)) is { } problem)
                return $"The island of level {level}: {problem}";
            if (Array.Exists(rewards, reward => reward.Value < 0) || island.Items.Any(item => item.VirtualCurrencyPrices[Currencies.COINS] < 1))
                return $"The island of level {level} has a price below 1, or a reward below 0";
        }

        return null;
    }

    /// <summary>Returns an error in an item or reward. A player who got it would wait for the server's answer for ever, or get nothing.</summary>
    private string? FindProblem(Catalog catalog)
    {
        Dictionary<string, int> sizes = [];
        return catalog.Items.Select(item => FindIn(item, [])).FirstOrDefault(problem => problem != null)
            ?? SocialRewards.Items.Select(features.Get<Catalog>().FindMissing).FirstOrDefault(problem => problem != null);

        string? FindIn(CatalogItem item, string[] around)
        {
            if (around.Contains(item.ItemId))
                return $"\"{item.ItemId}\" contains itself";
            if (sizes.ContainsKey(item.ItemId))
                return null;
            if (catalog.FindUnknown(item.Bundle.BundledVirtualCurrencies.Keys) is { } problem)
                return $"{item.ItemId}: {problem}";

            IEnumerable<string> parts = item.Bundle.BundledItems;
            if (neededData.TryGetValue(item.ItemClass, out string? needed))
            {
                var data = JsonNode.Parse(item.CustomData ?? "{}") as JsonObject;
                if (data?["Id"]?.ToString() != item.ItemClass || data[needed] is not JsonValue named)
                    return $"The data of \"{item.ItemId}\" need the \"Id\" \"{item.ItemClass}\", and \"{needed}\"";
                if (item.Bundle.BundledVirtualCurrencies.Count > 0)
                    return $"\"{item.ItemId}\" is a gift or a ticket, and can't bring currencies itself";
                if (item.ItemClass == Catalog.GIFT_CLASS)
                    parts = parts.Append(named.ToString());
            }
            if (FindBadTicket(item) is { } bad)
                return bad;

            if (parts.Select(id => catalog.Has(id)
                    ? FindIn(catalog[id], [.. around, item.ItemId]) : $"\"{item.ItemId}\" contains \"{id}\", which doesn't exist")
                .FirstOrDefault(found => found != null) is { } inside)
                return inside;

            sizes[item.ItemId] = 1 + parts.Sum(id => sizes[catalog[id].ItemId]);
            return sizes[item.ItemId] > MOST_PARTS ? $"\"{item.ItemId}\" holds more than {MOST_PARTS} things" : null;
        }
    }

    /// <summary>Games ask for all packs at their start, and use a booster's ticket again and again until it works.</summary>
    private static string? FindBadTicket(CatalogItem item)
    {
        try
        {
            if (item.ItemClass == CardPacks.TICKET)
                item.ReadData<CardPacks.Ticket>();
            return BoosterTickets.Kinds.Contains(item.ItemClass) && item.ReadData<Boosters.BoosterTicket>().AddedDuration < 1
                ? $"\"{item.ItemId}\" adds no time" : null;
        }
        catch (InvalidDataException exception)
        {
            return exception.Message;
        }
    }

    /// <summary>Returns an error if an object is missing that the server's own configuration of the event has.</summary>
    private string? FindProblem(TimedEvent known)
    {
        return own.Get<JsonObject>(known.File).FirstOrDefault(field =>
            field.Value is JsonObject && known.Template[field.Key] is not JsonObject && (field.Key != "art" || known.NeedsArt)).Key is { } missing
            ? $"There is no \"{missing}\""
            : features.Get<Catalog>().FindBrokenPrize(known.Template)
                ?? (known is MissionBar ? features.Get<Catalog>().FindBrokenPrize(content.Get<JsonObject>(MissionBar.EXTRA)) : null);
    }

    /// <summary>Begins the event for a player who is there only for that.</summary>
    private async Task<string?> Rehearse(TimedEvent known)
    {
        try
        {
            string id = Guid.NewGuid().ToString("N");
            await database.Run(store =>
            {
                known.Rehearse(new Players(store).Create(id, name: id, DateTimeOffset.UnixEpoch));
                Deletion.Remove(store, id);
            });
            return null;
        }
        catch (Exception exception)
        {
            // A full disk, for one, is no fault of the content.
            return exception is SqliteException or Refusal { HttpStatus: >= 500 } ? null : exception.Message;
        }
    }

    private string? FindUnknownEvent(string id) => features.Get<TimedEvents>().All.Select(known => known.Id).ToArray() is var events
        && events.Contains(id) ? null : $"There is no event \"{id}\"{Spelling.Suggest(id, events)}";

    private string? FindProblem(Goods goods)
    {
        Terms terms = goods.Terms;
        if (terms.Event != null && FindUnknownEvent(terms.Event) is { } unknown)
            return unknown;
        if (terms.IsForMoney && !options.TakesTrialMoney)
            return "Nothing costs money here. Write its price in gems, and that in money as \"money\", which only shops on trial take";
        if (features.Get<Catalog>().FindUnknown(terms.Price.Keys.Where(code => code != Currencies.REAL_MONEY)) is { } currency)
            return currency;
        if (terms.Price.Values.Any(amount => amount < 0))
            return "No \"price\" is below 0";
        if (FindIdle(terms.Price.Keys.Where(code => code != Currencies.REAL_MONEY)) is { } idle)
            return $"Nothing can be paid with \"{idle}\"";
        string item = terms.prize_bundle.LegacyID() ?? "";
        if ((terms.IsOfStore || item.Length > 0) && features.Get<Catalog>().FindMissing(item) is { } missing)
            return missing;
        if (terms.IsOfStore && !Terms.Sections.Contains(features.Get<Catalog>()[item].Tags.FirstOrDefault()))
            return $"The first tag of \"{item}\" has to be one of the store's: {string.Join(", ", Terms.Sections)}";
        if (terms.IsOfStore && FindIdle(features.Get<Catalog>()[item].Bundle.BundledVirtualCurrencies.Keys) is { } unsold)
            return $"\"{item}\" holds \"{unsold}\", which can't be sold";
        if (terms.NeedsPrize && features.Get<Catalog>().HoldsNothing(terms.prize_bundle))
            return "It has no prize";

        try
        {
            if (terms.Is_Task && features.Get<MissionCheck>().FindProblem(goods.Task) is { } mission)
                return mission;
            if (terms.Missions.Count > 0)
                BarRules.Check(new GaeBaseServerData { missions = terms.Missions, vcmultipliers_id = terms.VcMultipliers_Id },
                    features.Get<Prizes>().Multipliers, endsWithLastGoal: true);
            JsonNode offer = goods.Copy();
            return features.Get<Catalog>().FindBrokenPrize(offer) ?? FindUnknownMultipliers(offer)
                ?? (!terms.IsOfStore && terms.backup_prize_bundle.IsEmpty() && FindRare(terms.prize_bundle) is { } code
                    ? $"\"{code}\" can't always be given, and there is no backup" : null);
        }
        catch (InvalidDataException exception)
        {
            return exception.Message;
        }
    }

    /// <summary>Finds a currency that is neither a price nor a prize, such as shields, which only come from pillars and buildings.</summary>
    private string? FindIdle(IEnumerable<string> codes) =>
        codes.Except(EventPrizes.Always).Except(features.Get<TimedEvents>().All.SelectMany(known => known.OwnCurrencies)).FirstOrDefault();

    /// <summary>
    /// Finds a currency that can't always be given: one of an event, or shields, which only come from pillars. Players would pay and get nothing.
    /// </summary>
    private string? FindRare(PrizeBundle prize) => (prize.virtual_currencies?.Keys ?? Enumerable.Empty<string>())
        .Concat(string.IsNullOrEmpty(prize.bundle_id) ? [] : features.Get<Catalog>()[prize.bundle_id].Bundle.BundledVirtualCurrencies.Keys)
        .Except(EventPrizes.Always).FirstOrDefault();

    /// <summary>Finds ids of multipliers that don't exist. With these, prizes would stay as small as on the first level.</summary>
    private string? FindUnknownMultipliers(JsonNode? node) => node switch
    {
        JsonArray entries => entries.Select(FindUnknownMultipliers).FirstOrDefault(problem => problem != null),
        JsonObject fields => fields.Select(field =>
            !field.Key.StartsWith("vcmultipliers_id", StringComparison.Ordinal) ? FindUnknownMultipliers(field.Value)
                : field.Value?.ToString() is { Length: > 0 } id && !features.Get<Prizes>().Multipliers.VCMultipliers.ContainsKey(id)
                    ? $"There are no multipliers \"{id}\"" : null)
            .FirstOrDefault(problem => problem != null),
        _ => null
    };

    private sealed record Challenge(int Goal = 0, List<float>? SpeedArr = null);
}
