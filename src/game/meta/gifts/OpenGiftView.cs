using WqKit;

namespace Brisklume;

/// <summary>Opens a box of rewards. They have been granted already; here they come out, and fly to where they are counted when the player has seen them.</summary>
public sealed class OpenGiftView : PopupPanel
{
    /// <summary>Raised with the kind of box that was opened.</summary>
    public const string OPEN_GIFT_VIEW_CLOSED = "OPEN_GIFT_VIEW_CLOSED";

    const float Spacing = 1 / 15f;

    /// <summary>More rewards than these are shown smaller.</summary>
    const float MostAtFullSize = 3.3f;

    /// <summary>The size of a look, which is alone.</summary>
    const float LookSize = 1.2f;

    public SceneObject itemsHolder, continueView, animationContainer;

    /// <summary>The first reward; the others are copies of it.</summary>
    public SystemAwardItemView itemTemplate;
    public Text introduceWord;

    readonly Queue<List<SystemAwardItem>> _groups = new();
    readonly List<SystemAwardItemView> _items = [];
    Data _data;
    RewardBoxSourceType _source;
    float _overlay;

    /// <param name="holds">The counters wait for what is still in the box.</param>
    /// <param name="seen">What comes when the player has seen all of it.</param>
    public sealed record Data(IReadOnlyList<SystemAwardItem> awards, RewardBoxConfig rewardBoxConfig, IReadOnlyList<Action> holds, bool showBlackShade = true, string introduceKey = "", Action? seen = null)
    {
        public void ClearDelayInfo()
        {
            foreach (var release in holds) release();
        }
    }

    /// <summary>Gives the player some rewards, whose counters go on only when the box is opened.</summary>
    /// <param name="box">Stands somewhere already; otherwise one is made.</param>
    public static Data Grant(IReadOnlyList<SystemAwardItem> awards, TrackGotSource source, RewardBoxConfig? box, string template = "UIRewardAnimation/Gift", string introduceKey = "") =>
        new(awards, box ?? AssetUtility.InstantiatePrefab(template)!.Get<RewardBoxConfig>()!, GrantUnseen(awards, source), introduceKey: introduceKey);

    /// <summary>Gives the player some rewards. Their counters wait until what is returned has been called.</summary>
    /// <param name="later">It will take a while until they are shown, and the counters needn't come into sight before.</param>
    public static IReadOnlyList<Action> GrantUnseen(IReadOnlyList<SystemAwardItem> awards, TrackGotSource source, bool later = false)
    {
        var holds = new List<Action>();
        if (UserInfo.Current.Alive() is { } bar)
            foreach (var award in awards)
                switch (award.type)
                {
                    case SysteItemType.Diamond: Hold(bar.goldPropertyView, award.num); break;
                    case SysteItemType.Star: Hold(bar.starPropertyView, award.num); break;
                    case SysteItemType.Energy: Hold(bar.energyPropertyView, new(award.num, 0)); break;
                    case SysteItemType.UnlimitEnergy: Hold(bar.energyPropertyView, new(0, award.num)); break;
                }
        foreach (var award in awards) GameManager.Instance!.User!.GetAward(award, source);
        return holds;

        void Hold<T>(PropertyView<T> counter, T value)
        {
            var info = counter.AddDelayInfo(float.MaxValue, value, later);
            holds.Add(() => counter.RemoveDelayInfo(info));
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _overlay = uiBoxOverlayInfo.alphaValue;
        PointerListener.Of(mainContent!).Clicked += _ => Collect();
    }

    protected override void OnShowEffectStart()
    {
        _data = (Data)popupPanelAnimInfo!.data!;
        _source = _data.rewardBoxConfig.sourceType;
        uiBoxOverlayInfo.alphaValue = _data.showBlackShade ? _overlay : 0;
        base.OnShowEffectStart();
        _groups.Clear();
        List<SystemAwardItem> plain = [.. _data.awards.Where(static award => award.type != SysteItemType.Skin).OrderBy(Rank)];
        if (plain.Count > 0) _groups.Enqueue(plain);
        foreach (var skin in _data.awards.Where(static award => award.type == SysteItemType.Skin)) _groups.Enqueue([skin]);
        ClearItems();
        var box = _data.rewardBoxConfig;
        box.Object.SetParent(animationContainer, keepWorld: false);
        (box.Object.LocalPosition, box.Object.LocalScale) = (Vector3.Zero, Vector3.One);
        box.ShowStill();
        introduceWord.Object.SetActive(_data.introduceKey != "");
        if (_data.introduceKey != "") introduceWord.Content = LangConfig.Current.GetLangByKey(_data.introduceKey);

        static int Rank(SystemAwardItem award) => award.type switch { SysteItemType.Energy or SysteItemType.UnlimitEnergy => 0, SysteItemType.Diamond => 1, _ => 2 };
    }

    protected override void OnShowEffectDone()
    {
        base.OnShowEffectDone();
        if (_source == RewardBoxSourceType.DailyBonus) SoundManager.OpenDailyChest();
        else SoundManager.OpenGiftBox();
        _data.rewardBoxConfig.Open(ShowNextGroup);
    }

    void ShowNextGroup()
    {
        ClearItems();
        if (!_groups.TryDequeue(out var group))
        {
            PopupPanelManager.Current!.HideOpenGiftView(this);
            return;
        }
        foreach (var (i, award) in group.Index())
        {
            var item = i == 0 ? itemTemplate : itemTemplate.Object.Clone(itemsHolder).Get<SystemAwardItemView>()!;
            item.Object.SetActive(true);
            item.UpdateView(award);
            if (item.Object.GetInChildren<FlyProp>(true) is { } flying) flying.item = award;
            _items.Add(item);
        }
        itemsHolder.LocalScale = new(group[0].type == SysteItemType.Skin ? LookSize : MathF.Min(1, MostAtFullSize / _items.Count));
        // They know their places once these are laid out.
        After(0, () =>
        {
            foreach (var (i, item) in _items.Index()) Land(item.Object.Children[0], i * Spacing, isLast: i == _items.Count - 1);
        });
    }

    /// <summary>Jumps out of the box, a little beyond its place, and back.</summary>
    void Land(SceneObject view, float delay, bool isLast)
    {
        var (place, start) = (view.Position, _data.rewardBoxConfig.rewardItemMoveBeginPos.Position);
        var way = place - start;
        view.SetActive(true);
        (view.Position, view.LocalScale) = (start, new(0.2f));
        view.RunAction(new WqSequence(
            new WqDelayTime(delay),
            To(0.2f, place + way / 9, 1.05f), To(0.23333333f, place - way / 18, 0.95f), To(0.16666667f, place, 1),
            new WqCallFunc(() => continueView.SetActive(isLast || continueView.ActiveSelf))));

        static WqFiniteTimeAction To(float time, Vector3 at, float scale) => new WqSpawn(new WqMoveTo(time, at, true), new WqScaleTo(time, scale, scale, scale));
    }

    /// <summary>The player has seen them.</summary>
    void Collect()
    {
        if (!continueView.ActiveSelf) return;
        continueView.SetActive(false);
        _data.ClearDelayInfo();
        foreach (var item in _items) item.Object.GetInChildren<FlyProp>(true)?.Fly();
        const float leave = 0.25f;
        foreach (var item in _items) item.Object.Children[0].RunAction(new WqScaleTo(leave, 0.01f, 0.01f, 1));
        After(leave, ShowNextGroup);
    }

    void ClearItems()
    {
        foreach (var item in _items)
            if (item != itemTemplate) item.Object.Destroy();
        _items.Clear();
        itemTemplate.Object.SetActive(false);
        continueView.SetActive(false);
    }

    public override void BoxOverlayClick() => Collect();

    public override bool CanEscape() => EscapeBy(Collect);

    protected override void OnHideEffectDone()
    {
        base.OnHideEffectDone();
        _data.rewardBoxConfig.Alive()?.Object.Destroy();
        EventManager.ExecuteEvent(OPEN_GIFT_VIEW_CLOSED, _source);
        _data.seen?.Invoke();
    }
}
