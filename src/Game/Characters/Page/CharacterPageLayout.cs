/*
 * Builds the controls that lie around an animal and ties them to the page's events, so that the
 * page decides what is visible. Build hands over the model and the cloth, which
 * CharacterPageUIManager reads as soon as the layout is added, then lays out two groups: the
 * choice of the animal and its challenge. The button, the partner chip and the whole challenge
 * area start hidden and appear when the page raises the matching event. Fields such as way,
 * makeStep and playerTokensCounter are filled in here for the page to use later.
 */
namespace Kestrane.Ombrix;

/// <summary>The controls around an animal: the button that chooses it or, while it can be won, the steps, the prizes and the time left.</summary>
/// <param name="cloth">The colour of the garland around the pillar.</param>
internal abstract class CharacterPageLayout(string model, Color cloth) : CanvasLayout<CharacterPage>
{
    private const float EDGE = 32f, BELOW_BAR = 356f;
    private const float ABOVE_FACES = CharacterSelectionLayout.ROW_HEIGHT + 48f;
    private const float FADE_SECONDS = 0.2f, SIGN_SIZE = 190f;

    protected override void Build(Rect root, CharacterPage page)
    {
        root.Fill();
        (page.modelAssetName, page.cloth) = (model, cloth);
        CanvasGroup light = root.With<CanvasGroup>();
        root.With<Animator>().State("In", FADE_SECONDS).Track(t => light.Alpha = t);

        AddChoice(root, page);
        AddChallenge(root.Area().Fill().Hidden(), page);
    }

    private static void AddChoice(Rect root, CharacterPage page)
    {
        // A picture from the content, such as what the animal likes. There is no default.
        Image sign = root.Image("white").Sized(SIGN_SIZE, SIGN_SIZE).At(Spot.TopLeft, EDGE, BELOW_BAR).Breathes().PictureId("character_sign");
        (sign.Picture, sign.KeepsAspect) = (null, true);
        // The sign shares its corner (32, 356) with the challenge's info button, so it has to go
        // while a challenge runs.
        page.ChallengeInProgress.Add(sign.Hide);

        page.selectButton = root.MainButton("Come along!", Look.Orange).At(Spot.Bottom, y: ABOVE_FACES).Breathes().Hidden();
        Rect partner = root.Row(gap: 14f, padding: new(20f, 8f, 32f, 14f)).Background("chip").At(Spot.Bottom, y: ABOVE_FACES + 20f).PopsIn().Hidden();
        partner.Image("tick").Sized(64f, 64f);
        partner.Text("Builds with you", Look.Number);

        // The tutorial always offers the choice, even if the player has a character already.
        page.OnTutorial.Add(page.selectButton.Show);
        page.OnNonSelectedCharacter.Add(page.selectButton.Show);
        page.OnSelectedCharacter.Add(page.selectButton.Hide);
        page.OnSelectedCharacter.Add(partner.PopIn);
        // A character that was just won gets its button after the celebration, not at
        // OnFinishedChallenge, which hides the challenge area.
        page.OnFinishedChallengeAnimationCompleted.Add(page.selectButton.Show);
    }

    /// <summary>
    /// Here root is the hidden area inside the page, so showing or hiding it moves all challenge
    /// controls together and leaves the choice button alone.
    /// </summary>
    private static void AddChallenge(Rect root, CharacterPage page)
    {
        page.ChallengeInProgress.Add(root.Show);
        page.OnFinishedChallenge.Add(root.Hide);

        MilestoneScroll bar = page.progressBar = root.Add(new MilestoneScrollLayout("Animal", "stickerAnimal", width: 980f)).At(Spot.Top, y: 156f);
        bar.levelText.picture!.Image("paw").Sized(84f, 84f).At(Spot.Middle, y: 3f);

        page.infoButton = root.RoundButton(Look.Info, 108f).At(Spot.TopLeft, EDGE, BELOW_BAR);
        AddTokens(root, page);
        AddTime(root, page);

        page.way = root.Row(gap: 20f).At(Spot.Bottom, y: ABOVE_FACES - 24f);
        // Each call appends one more step to the row, so the page can create as many as the
        // challenge has.
        page.makeStep = () => page.way.Add(new StepItemLayout());
        page.currentStepView = root.Add(new CurrentStepLayout());

        (page.afterProgressCompleteDelay, page.afterMissionCompleteDelay, page.completeFinishChallengeAnimationTime) = (0.6f, 0.7f, 1.8f);
        // One paw flies per token of the price, up to 12: a price of 5 sends 5 paws, a price of 40
        // sends 12. The price is read at the click, so Challenge must be set by then.
        page.OnProgressClicked.Add(_ => Joys.Fly(
            [.. Enumerable.Repeat(page.playerTokensCounter, Math.Min(12, page.Challenge!.CurrentPrice))], "paw", 0, bar.levelText)
            .Forget("Flying tokens to the character"));
        page.OnProgressFailed.Add(root.Sound("error").Play);
        page.OnFirstTimeAfterInfoPopup.Add(page.currentStepView.priceText.Beat);
    }

    private static void AddTokens(Rect root, CharacterPage page)
    {
        // Starts at x = 32 + 124 = 156, which leaves 16 beside the info button that ends at 32 +
        // 108 = 140. Change these numbers together.
        Rect purse = root.Row(gap: 12f, padding: new(12f, 4f, 28f, 10f)).Background("chip").At(Spot.TopLeft, EDGE + 124f, BELOW_BAR + 12f);
        Image paw = purse.Image("dot").Sized(72f, 72f);
        paw.Image(Currencies.ANIMAL_TOKENS).Sized(52f, 52f).At(Spot.Middle).PictureId("currency_sprite");
        Label amount = purse.Text("", Look.Number);
        page.playerTokensCounter = amount.With<Counter>();
        (page.playerTokensCounter.text, page.playerTokensCounter.picture) = (amount, paw.Transform);
        page.playerTokensCounter.OnBeat.Add(paw.Beat);
    }

    private static void AddTime(Rect root, CharacterPage page)
    {
        Rect column = root.Column(gap: 8f, align: Spot.Right).At(Spot.TopRight, EDGE, BELOW_BAR + 12f);
        page.timerText = column.Chip().Text("", Look.Caption);
        Label steps = column.Text("", Look.Caption);
        page.challengeItemsCounter = steps.With<Counter>();
        (page.challengeItemsCounter.text, page.challengeItemsCounter.template) = (steps, "Step {0} of {1}");
        // Replaces the remaining time by words in the same label, so no second control is needed.
        page.OnGracePeriod.Add(() => page.timerText.Text = "Last chance!");
    }
}
