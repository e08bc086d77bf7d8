using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The game's data, which all managers share. The properties are in the order in which they are created.</summary>
internal sealed class Models
{
    public Models(Client client, PlatformServices platform, GameHost host)
    {
        TitleData = new TitleData();
        VcMultipliers = new VCMultipliersData();
        Catalog = new Catalog(VcMultipliers, host);
        Facebook = new FacebookSignIn(platform.SocialLogin, host);
        Player = new Player(client, TitleData, Facebook, platform.ProtectedStore, null, host);
        Game = new Tolvik.Game(TitleData, host.Preferences);
        Collectables = new Collectables(TitleData);
        Characters = new Characters(Catalog, host);
    }

    public TitleData TitleData { get; }
    public VCMultipliersData VcMultipliers { get; }
    public Catalog Catalog { get; }
    public FacebookSignIn Facebook { get; }
    public Player Player { get; }
    public Tolvik.Game Game { get; }
    public Collectables Collectables { get; }
    public Characters Characters { get; }
}
