namespace Kestrane.Ombrix;

/// <summary>The hats with their guests: doves with prizes, and frogs.</summary>
internal sealed class HatTrick : Component
{
    private const float HIDDEN = 0.56f, SHOWN = 0.92f;
    private const float POP_SECONDS = 0.3f, FLIGHT_SECONDS = 0.75f;
    private const float SECONDS_TO_SEE = 1f, SECONDS_TO_ENJOY = 0.5f, SECONDS_TO_REGRET = 1.1f;

    /// <summary>The place at which the dove shows its prize.</summary>
    private static readonly Vector3 air = new(-1.42f, 3.5f, -0.6f);

    [SceneData] internal Theatre theatre = null!;
    [SceneData] internal Hats hats = null!;

    private readonly List<Dove> doves = [];
    private readonly List<Figure> frogs = [];
    private SoundSource flutter = null!, croak = null!;

    public override void Created()
    {
        base.Created();
        (flutter, croak) = (this.Sound("chord"), this.Sound("fail"));
    }

    /// <summary>Shows what each hat will hide, from left to right, before the hats come down.</summary>
    public async Task Present(IReadOnlyList<ShownChoice> choices)
    {
        await Call(choices.Count(choice => choice.IsWin), choices.Count(choice => !choice.IsWin));
        HideGuests();
        int nextDove = 0, nextFrog = 0;
        foreach ((ShownChoice choice, int hat) in choices.Zip(hats.FromLeft()))
        {
            Component guest = choice.IsWin ? doves[nextDove++] : frogs[nextFrog++];
            guest.Transform.Position = hats.PlaceOf(hat) + new Vector3(0f, choice.IsWin ? 0.42f * hats.Scale : 0f, 0f);
            guest.SetScale(hats.Scale * (choice.IsWin ? 1f : HIDDEN));
            guest.Show();
            Load(guest, choice.Prize, height: choice.IsWin ? -0.16f : 0.1f, size: 0.9f * hats.Scale);
        }

        doves.ForEach(dove => dove.Rest());
        hats.LiftAll();
        await Clock.GameDelay(SECONDS_TO_SEE, UntilDestroyed);
        await hats.DropAll();
        HideGuests();
    }

    /// <summary>Lets the dove fly out of the chosen hat. Ends when the player has had time to see the prize.</summary>
    public async Task<Component> RevealWin(int index, IReadOnlyDictionary<string, object?> prize)
    {
        await Call(1, 0);
        await hats.Tease(index);
        Dove dove = doves[0];
        Vector3 place = hats.PlaceOf(index);
        Tween lifting = hats.Lift(index);
        dove.Transform.Position = place + new Vector3(0f, 0.4f, 0f);
        dove.Show();
        dove.Burst(Bursts.Confetti, 0.8f);
        flutter.Play();
        theatre.Cheer();

        Transform load = Load(dove, prize, height: -0.85f, size: 1.6f);
        dove.SetScale(1.35f);
        await dove.Fly(theatre.table.ToWorld(air), 0.9f, FLIGHT_SECONDS);
        await lifting;
        await Clock.GameDelay(SECONDS_TO_ENJOY, UntilDestroyed);
        return load;
    }

    /// <summary>Shows a frog under the chosen hat. It may hold a prize, too.</summary>
    public async Task<Component> RevealLoss(int index, IReadOnlyDictionary<string, object?> prize)
    {
        await Call(0, 1);
        await hats.Tease(index);
        Figure frog = frogs[0];
        frog.Transform.Position = hats.PlaceOf(index);
        frog.SetScale(HIDDEN);
        frog.Show();
        Transform load = Load(frog, prize, height: 0.1f, size: 1.2f);
        Tween lifting = hats.Lift(index);
        croak.Play();
        await frog.Transform.ScaleTo(SHOWN, POP_SECONDS, Curve.OutBack);
        await lifting;
        Speech speech = frog.Says("Only me!");
        frog.Shrug();
        theatre.Regret();
        await Clock.GameDelay(SECONDS_TO_REGRET, UntilDestroyed);
        speech.End();
        return load;
    }

    /// <summary>Creates doves and frogs until there are as many as wanted.</summary>
    private async Task Call(int wantedDoves, int wantedFrogs)
    {
        while (doves.Count < wantedDoves)
        {
            Dove dove = theatre.table.Add(new DoveLayout()).Hidden();
            dove.Transform.LocalAngles = new Vector3(0f, 170f, 0f);
            doves.Add(dove);
        }

        while (frogs.Count < wantedFrogs)
        {
            Figure frog = await theatre.Invite("Frog", default, new Vector3(0f, 180f, 0f), HIDDEN);
            frog.hat.Hide();
            frog.eyes.SceneObject.Get<MeshView>()!.Mesh = DoveForms.FrogEyes;
            frog.eyes.LocalPosition = new Vector3(0f, 0.54f, 0f);
            frog.Hide();
            frogs.Add(frog);
        }
    }

    private void HideGuests()
    {
        doves.ForEach(Objects.Hide);
        frogs.ForEach(Objects.Hide);
    }

    /// <summary>Replaces the guest's prize sign. A new one is made each time, because a sign belongs to the component that it was made for.</summary>
    private static Transform Load(Component guest, IReadOnlyDictionary<string, object?> prize, float height, float size)
    {
        guest.SceneObject.GetAllBelow<PrizeLoad>().FirstOrDefault()?.SceneObject.Destroy();
        PrizeLoad load = guest.Add<PrizeLoad>("Load");
        if (prize.Count > 0)
            load.PrizeSign(prize, height, size);
        return load.Transform;
    }

    private sealed class PrizeLoad : Component;
}
