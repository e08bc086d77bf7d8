namespace Kestrane.Server;

/// <summary>
/// A neighbour's island and coins, as one player has left them: the damage is stored with the visiting player, and is repaired after a while.
/// </summary>
internal sealed class NeighbourHome(
    Neighbour neighbour, string character, PlayerSession visitor, OwnedCharacters faces, IslandStore store, IslandSettings settings,
    int daysPerShield, DateTimeOffset now) : ITarget
{
    public const string KIND = "bot";

    private const string DOCUMENT = "neighbour";

    private static readonly TimeSpan repair = TimeSpan.FromHours(8), saving = TimeSpan.FromDays(1);
    private static readonly DateTimeOffset built = new(2025, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private State Past => visitor.Read<State>(DOCUMENT, neighbour.Id) ?? new State([]);

    public string Id => neighbour.Id;
    public string Name => neighbour.NameFor(visitor);
    public string Avatar => neighbour.Avatar;
    public string Character => character;
    public int Level => neighbour.Level;
    string ITarget.Kind => KIND;

    public List<BuildingReply> Buildings
    {
        get
        {
            State past = Past;
            Raider? raider = past.Broken.Count > 0 ? Raider.Of(visitor, faces) : null;
            return
            [
                .. store.Items.Take(neighbour.Buildings).Select(item => new BuildingReply(item, Describe(IsBroken(past, item.Id)), settings)),
            ];

            Building Describe(bool isBroken) => new(built, IsBuilt: true, IsBroken: isBroken, BrokenBy: isBroken ? raider : null);
        }
    }

    public bool HasShield =>
        daysPerShield > 0 && (Today + neighbour.Name.Sum(letter => letter)) % daysPerShield == 0 && Past.ShieldUsed != Today;

    /// <summary>The coins in coin values of the neighbour's level. After a robbery, they grow again from 0.</summary>
    public double Bank => neighbour.Bank * Math.Clamp((now - Past.Robbed) / saving, 0, 1);

    private int Today => ServerTime.DayOf(now).DayNumber;

    public bool IsOpen(string raid) => Buildings.Exists(building => !building.IsBroken);

    public void Attack(Raider raider, string building)
    {
        State past = Past;
        if (HasShield)
            Write(past with { ShieldUsed = Today });
        else
            Write(past with { Broken = new(past.Broken.Where(broken => IsBroken(past, broken.Key))) { [building] = now } });
    }

    public void Rob(Raider raider, long got) => Write(Past with { Robbed = now });

    /// <summary>Repairs all buildings at once, so that the player finds one to attack.</summary>
    public void Repair() => Write(Past with { Broken = [] });

    private bool IsBroken(State past, string building) =>
        past.Broken.TryGetValue(building, out DateTimeOffset at) && at <= now && now < at + repair;

    private void Write(State state) => visitor.Write(DOCUMENT, neighbour.Id, state);

    /// <param name="Broken">The time at which each building was last broken.</param>
    /// <param name="ShieldUsed">The day on which a shield was last used up.</param>
    internal sealed record State(Dictionary<string, DateTimeOffset> Broken, int ShieldUsed = 0, DateTimeOffset Robbed = default);
}
