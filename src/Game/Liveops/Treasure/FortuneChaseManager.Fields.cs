using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Draws the fields of the levels. The device keeps a level's field until the next one.</summary>
internal sealed partial class FortuneChaseManager
{
    private const string GROUND = "FC_BG", LAST_GROUND = "FC_BG_FINAL";

    /// <summary>Pictures for which this visit has waited in vain.</summary>
    private readonly HashSet<object> missing = [];

    /// <param name="isNew">The player has just reached the level. Otherwise its field is restored as the player left it.</param>
    private async Task<TreasureField> DrawField(bool isNew)
    {
        int level = state.Level, arrangement = isNew ? -1 : ReadArrangement();
        if (arrangement < 0)
        {
            arrangement = Canvas.Luck.Next(TreasureBoard.ARRANGEMENTS);
            state.UpdateBoard(arrangement.ToString(CultureInfo.InvariantCulture));
        }

        Dictionary<string, object?>? ground = isNew ? null : game.Config.images.Find(image => AddressOf(image) == state.BgAddress);
        if (ground == null)
        {
            ground = DrawGround(isLast: level == game.Config.levels.Count - 1);
            state.UpdateBgAddress(AddressOf(ground));
        }

        return new TreasureField(level, game.Config.levels[level].choices.Count, arrangement, await Load(ground));
    }

    private int ReadArrangement() =>
        int.TryParse(state.BoardAddress, CultureInfo.InvariantCulture, out int known) && known < TreasureBoard.ARRANGEMENTS ? known : -1;

    /// <summary>Chooses a ground for the level. The last level has its own; the others differ from the one before, if there are several.</summary>
    private Dictionary<string, object?>? DrawGround(bool isLast)
    {
        if (isLast && FindGround(LAST_GROUND).FirstOrDefault() is { } last)
            return last;

        List<Dictionary<string, object?>> all = FindGround(GROUND), others = all.FindAll(image => AddressOf(image) != state.BgAddress);
        return all.Count == 0 ? null : Canvas.Luck.GetItems([.. others.Count > 0 ? others : all], 1)[0];
    }

    private List<Dictionary<string, object?>> FindGround(string id) =>
        game.Config.images.FindAll(image => image.GetValueOrDefault("id") as string == id);

    private Task<Picture?> LoadGround(string id) => Load(FindGround(id).FirstOrDefault());

    /// <summary>Fetches the pictures of all levels at once, so that no level has to wait for its own.</summary>
    private Task FetchPictures()
    {
        missing.Clear();
        return Task.WhenAll(game.Config.images.Select(Load));
    }

    private async Task<Picture?> Load(Dictionary<string, object?>? image)
    {
        if (image == null || missing.Contains(image))
            return null;

        Picture? picture = await Pictures.Of(Frame.Host).LoadSoon(image);
        if (picture == null)
            missing.Add(image);
        return picture;
    }

    /// <summary>Returns the asset's name for a picture of the game, or the address of one on the web.</summary>
    private static string? AddressOf(Dictionary<string, object?>? image) =>
        (image?.GetValueOrDefault("image_address") ?? image?.GetValueOrDefault("image_url")) as string;
}
