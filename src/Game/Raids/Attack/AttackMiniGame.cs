using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The screen of an attack, in which the player shoots at one building.</summary>
public sealed class AttackMiniGame : MiniGame
{
    private const float AIM_SECONDS = 0.4f, LOADER_GRACE_SECONDS = 2f;

    [SceneData] internal AttackStage stage = null!;
    [SceneData] internal NamePlate neighbour = null!;
    [SceneData] internal MiniGameTopPanel topPanel = null!;

    /// <summary>The prize for a hit.</summary>
    [SceneData] internal Loot prize = null!;

    /// <summary>Speeds up what follows the shot.</summary>
    [SceneData] internal Component fastForward = null!;

    /// <summary>Shows new players what to press.</summary>
    [SceneData] internal Rect hand = null!;
    [SceneData] internal Button okButton = null!;

    /// <summary>The way out if the connection keeps failing.</summary>
    [SceneData] internal Button homeButton = null!;

    private IAttackGame attackGame = null!;

    /// <summary>The only building that can be chosen in a tutorial.</summary>
    private IslandItemAttack? pointedAt;

    /// <summary>Whether the player can still choose a building or another island.</summary>
    private bool isChoosing;

    /// <summary>The id of the opponent whom the player has picked. The server may have found another one instead.</summary>
    private string wantedId = "";

    public override void Created()
    {
        base.Created();
        okButton.OnClick.Add(OnComplete.Raise);
        homeButton.OnClick.Add(OnComplete.Raise);
        topPanel.OnFriendsClick.Add(() =>
            SetPopup("friendsPopup", attackGame.friendsList, AttackSource.friend).Forget("Showing friends to attack"));
        topPanel.OnRevengeClick.Add(() =>
            SetPopup("revengePopup", attackGame.revengeList, AttackSource.revenge).Forget("Showing who has attacked"));
    }

    public override async Task RenderUI(ISocial game)
    {
        attackGame = (IAttackGame)game;
        OpponentRecord owner = game.Opponent;
        IslandsInfo islands = (await Host.Assets.Load<IslandsInfo>("EnvironmentData/IslandsInfo"))!;
        neighbour.Render($"{owner.DisplayName}'s island", islands.GetIslandNameWithNumber(owner.level), owner.avatar);
        prize.Render(attackGame.SuccessPrize, game.Terms.Bet, (BetTypes)game.Terms.BetType);
        score.Render(0, 1, (BetTypes)game.Terms.BetType);
        topPanel.ShowRevenge(attackGame.revengeList.Count > 0);
        await stage.SetThrower(game.Terms.PlayerModel);
        await stage.Show(owner.level, attackGame.list);
        stage.Island!.OnItemSelection += chosen => Shoot(chosen).Forget("Shooting at a building");
        pointedAt = attackGame.TutorialAttackableItem is { } item ? stage.Island!.ShowTutorialOnIslandItem(item) : null;
        hand.SceneObject.SetActive(pointedAt != null);
        LetChoose(pointedAt != null ? "Ready? Fire!" : wantedId == "" || wantedId == owner.id ? "Which one?" : "They're gone. Which one here?");
        wantedId = "";
    }

    public override void LateUpdate(float deltaTime)
    {
        if (pointedAt.Exists())
            hand.Position = hand.FromWindow(pointedAt.Transform.WindowPoint);
    }

    private void LetChoose(string words)
    {
        isChoosing = true;
        stage.Say(words);
        neighbour.PopIn();
        prize.PopIn();
        if (attackGame.LeadsElsewhere)
            topPanel.PopIn();
    }

    private async Task Shoot(IslandItemAttack item)
    {
        isChoosing = false;
        stage.BeQuiet();
        hand.Hide();
        foreach (Component choice in (Component[])[neighbour, topPanel, prize, homeButton])
            choice.PopOut();

        AttackState result;
        try
        {
            Task aiming = Clock.GameDelay(AIM_SECONDS, UntilDestroyed);
            result = await popUps.WithLoader(attackGame.PlayTurn(item.Id), LOADER_GRACE_SECONDS);
            await aiming;
        }
        catch (Exception failure) when (this.Exists())
        {
            Host.Note($"A shot has failed: {failure.Message}");
            stage.Island!.SetAllItemsClickable(true);
            LetChoose("Once more!");
            homeButton.PopIn();
            return;
        }

        await (result switch
        {
            AttackState.MatchRefresh => LeadOn("IslandCompletePopup", ""),
            AttackState.MatchRefreshToSpecific => LeadOn("ItemDestoryedPopup", attackGame.Opponent.id),
            AttackState.MatchRefreshNoItems => LeadOn("IslandDestroyedPopup", ""),
            _ => Show(item, result == AttackState.HitIslandItem)
        });
    }

    /// <summary>Shows the shot. Any result but a hit looks like a shot that a shield has stopped.</summary>
    private async Task Show(IslandItemAttack item, bool isHit)
    {
        fastForward.Show();
        try
        {
            await stage.Shoot(item, isHit);
            this.Shout(isHit ? "Splat!" : "Blocked!", isHit ? Weight.Great : Weight.Good);
            neighbour.PopIn();
            score.PopIn();
            if (isHit)
                stage.StepBack();

            await item.MiddleJoy("coin", attackGame.GetPrize(), score.counter);
            if (isHit)
                item.Sign(attackGame.Terms.PlayerName, attackGame.Terms.PlayerFace);
            await PrizeCounterFinish(attackGame);
        }
        finally
        {
            if (this.Exists())
            {
                fastForward.Hide();
                okButton.PopIn();
            }
        }
    }

    /// <summary>Explains why the shot wasn't possible, and moves on to another island.</summary>
    /// <param name="opponentId">The opponent's id; if empty, the server chooses one.</param>
    private async Task LeadOn(string popupName, string opponentId)
    {
        try
        {
            await popUps.OpenAndBlockUntilDeactivated(popupName);
            attackGame.Report("refrash_attack");
        }
        finally
        {
            if (this.Exists())
                GoTo(opponentId, AttackSource.refrash);
        }
    }

    private void GoTo(string opponentId, AttackSource source)
    {
        isChoosing = false;
        stage.Island!.SetAllItemsClickable(false);
        attackGame.Source = source;
        wantedId = opponentId;
        OnMatchRefresh.Raise(opponentId);
    }

    private async Task SetPopup(string id, IReadOnlyList<OtherPlayerInfo> list, AttackSource source)
    {
        attackGame.Report($"{source}_tab_clicked");
        if (list.Count == 0)
        {
            var nobody = (PopUp)(await popUps.FindAsync("noUsersToRevengePopup"))!;
            nobody.bodyTextHolder!.SetText(source == AttackSource.friend ? "No friends to attack" : "No users to revenge");
            await popUps.Open(nobody);
            return;
        }

        var popup = (FriendsRevengePopup)(await popUps.FindAsync(id))!;
        if (!isChoosing)
            return;

        popup.Render(list);
        popup.WhileOpen(popup.OnEmpty, () => popUps.Open("emptyPopup").Forget("Telling that an opponent can't be attacked now"))
            .WhileOpen(popup.OnAvatarTapped, new AvatarTapHandler(popUps).AvatarTapped)
            .WhileOpen(popup.OnAttack, chosen =>
            {
                popup.Close();

                // The player may press a second time, on the way to the first choice.
                if (!isChoosing)
                    return;

                attackGame.Source = source;
                attackGame.Report("user_chosen");
                GoTo(chosen, source);
            });
        await popUps.Open(popup);
    }
}
