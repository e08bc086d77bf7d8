namespace Kestrane.Ombrix;

/// <summary>Who sits under the hats: a dove with the prize, and frogs.</summary>
internal sealed class HatTrick : Component
{
    private const float HIDDEN = 0.56f, SHOWN = 0.92f;
    private const float POP_SECONDS = 0.3f, FLIGHT_SECONDS = 0.75f;
    private const float SECONDS_TO_SEE = 1f, SECONDS_TO_HIDE = 0.25f, SECONDS_TO_ENJOY = 0.5f, SECONDS_TO_REGRET = 1.1f;

    /// <summary>Where the dove shows what it has brought.</summary>
    private static readonly Vector3 air = new(-1.42f, 3.5f, -0.6f);

    [SceneData] internal Theatre theatre = null!;
    [SceneData] internal Hats hats = null!;

    private readonly List<Figure> frogs = [];
    private SoundSource flutter = null!, croak = null!;
    private Dove dove = null!;
    private Transform load = null!;

    public async Task GetReady()
    {
        (flutter, croak) = (this.Sound("chord"), this.Sound("fail"));
        dove = theatre.table.Add(new DoveLayout()).Hidden();
        dove.Transform.LocalAngles = new Vector3(0f, 170f, 0f);
        load = dove.Add<Transform>("Load");
        for (int i = 1; i < Hats.MORE; i++)
        {
            Figure frog = await theatre.Invite("Frog", default, new Vector3(0f, 180f, 0f), HIDDEN);
            frog.hat.Hide();
            frog.eyes.SceneObject.Get<MeshView>()!.Mesh = DoveForms.FrogEyes;
            frog.eyes.LocalPosition = new Vector3(0f, 0.54f, 0f);
            frog.Hide();
            frogs.Add(frog);
        }
    }

    /// <summary>Everybody is seen once, before the hats come down.</summary>
    public async Task Present(GuessedPrize prize)
    {
        int winner = Luck.Next(hats.Count);
        HideGuests();
        dove.Rest();
        dove.SetScale(1f);
        int next = 0;
        for (int i = 0; i < hats.Count; i++)
        {
            Component guest = i == winner ? dove : frogs[next++];
            guest.Transform.Position = hats.PlaceOf(i) + new Vector3(0f, i == winner ? 0.42f : 0f, 0f);
            guest.Show();
        }

        frogs.ForEach(frog => frog.SetScale(HIDDEN));
        hats.LiftAll();
        Load(prize, height: -0.16f, size: 0.9f);
        await Clock.GameDelay(SECONDS_TO_SEE, UntilDestroyed);
        hats.DropAll();
        await Clock.GameDelay(SECONDS_TO_HIDE, UntilDestroyed);
        HideGuests();
    }

    /// <summary>Out of the chosen hat comes the dove. Ends when everybody has seen the prize.</summary>
    public async Task<Component> RevealWin(int index, GuessedPrize prize)
    {
        await hats.Tease(index);
        Vector3 place = hats.PlaceOf(index);
        Tween lifting = hats.Lift(index);
        dove.Transform.Position = place + new Vector3(0f, 0.4f, 0f);
        dove.Show();
        dove.Burst(Bursts.Confetti, 0.8f);
        flutter.Play();
        theatre.Cheer();

        Load(prize, height: -0.85f, size: 1.6f);
        dove.SetScale(1.35f);
        await dove.Fly(theatre.table.ToWorld(air), 0.9f, FLIGHT_SECONDS);
        await lifting;
        await Clock.GameDelay(SECONDS_TO_ENJOY, UntilDestroyed);
        return load;
    }

    /// <summary>It wasn't this one, and the frog is as surprised as anybody.</summary>
    public async Task RevealNothing(int index)
    {
        await hats.Tease(index);
        Figure frog = frogs[0];
        frog.Transform.Position = hats.PlaceOf(index);
        frog.SetScale(HIDDEN);
        frog.Show();
        Tween lifting = hats.Lift(index);
        croak.Play();
        await frog.Transform.ScaleTo(SHOWN, POP_SECONDS, Curve.OutBack);
        await lifting;
        Speech speech = frog.Says("Only me!");
        frog.Shrug();
        theatre.Regret();
        await Clock.GameDelay(SECONDS_TO_REGRET, UntilDestroyed);
        speech.End();
    }

    private void HideGuests()
    {
        dove.Hide();
        frogs.ForEach(Objects.Hide);
    }

    /// <summary>A sign goes with what it lies on, so each time it is another one.</summary>
    private void Load(GuessedPrize prize, float height, float size)
    {
        load.SceneObject.Destroy();
        load = dove.Add<Transform>("Load");
        load.Sign(prize.Picture, prize.Amount, height, size);
    }
}
