namespace Kestrane.Ombrix;

/// <summary>The map covers the whole window, and hides everything else that lies over the world.</summary>
internal sealed class IslandsMapLayout(CanvasGroup others) : CanvasLayout<IslandsMap>
{
    private const float SECONDS = 1f;

    /// <summary>Space for the name of the first island, which stands in front of it.</summary>
    private const float ROOM_BELOW = 88f;

    /// <summary>
    /// The time at which the map is shown or hidden behind the closed clouds. They stay closed for as long as the longest step of game time,
    /// because showing the map for the first time may delay a frame.
    /// </summary>
    private const float COVERED = 0.32f;

    protected override void Build(Rect root, IslandsMap map)
    {
        Image backdrop = root.Fill().Image("white").Fill();
        backdrop.Color = default;
        map.stage = root.SceneObject.Scene.Add(new MapStageLayout());
        map.infiniteScroll = root.List().Fill();
        (map.infiniteScroll.Overscan, map.infiniteScroll.RoomAtEnd) = (MapStageLayout.Row, ROOM_BELOW);
        map.itemLayout = new MapIslandItemLayout(map.stage);
        map.scrollTime = 0.8f;

        CanvasGroup controls = root.Area().Fill().With<CanvasGroup>();
        map.fastForward = controls.Area().Fill().With<FastForward>();
        map.quitBtn = controls.RoundButton(Look.Cross, 120f).At(Spot.TopRight, 32f, 32f);

        Rect sky = root.Area().Fill();
        Action<float> close = sky.Clouds();
        foreach (Image cloud in sky.SceneObject.GetAllBelow<Image>())
            cloud.IgnoresPresses = true;
        bool isOpen = false;
        Animator animator = sky.With<Animator>();
        animator.State("Rest", 0f).Track(_ => close(0f));
        animator.State("Change", SECONDS).Track(close, new((0f, 0f), (0.3f, 1f), (0.6f, 1f), (1f, 0f)))
            .At(COVERED, Change).At(SECONDS, () => root.SceneObject.SetActive(isOpen));

        map.OnLockedIslandClick.Add(() => controls.Shout("Finish yours first!", Weight.Remark));
        map.OnLoadingEnd.Add(() => Begin(opens: true));
        map.OnClose.Add(() => Begin(opens: false));
        root.Hide();
        map.stage.Hide();
        controls.Alpha = 0f;

        void Begin(bool opens)
        {
            if (isOpen != opens)
                animator.Play("Change");
            else if (!opens)
                root.Hide();
            isOpen = opens;
        }

        void Change()
        {
            map.stage.SceneObject.SetActive(isOpen);
            (controls.Alpha, others.Alpha) = isOpen ? (1f, 0f) : (0f, 1f);
        }
    }
}
