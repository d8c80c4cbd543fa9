namespace Brisklume;

/// <summary>Shows what a level asks for before it begins.</summary>
public sealed class LevelRequirePreview : SlidingPanel
{
    const float PopTime = 0.5f, Apart = 0.05f;

    /// <summary>The panel is as wide as its goals need it.</summary>
    const float LeastWidth = 500, EachWidth = 110;

    public Require[] Requires = [];

    int _shown;

    protected override float DelayBefore => 1.4f;
    protected override float WaitDelay => (_shown > 0 ? (_shown - 1) * Apart + PopTime : 0) + DEFAULT_WAIT_DELAY;

    protected override void OnShowEffectStart()
    {
        SetRequire(LevelController.current?.level?.targets ?? []);
        base.OnShowEffectStart();
    }

    /// <summary>They pop up one after another as soon as the panel is down.</summary>
    void SetRequire(IReadOnlyList<TargetModel> targets)
    {
        _shown = Math.Min(targets.Count, Requires.Length);
        mainContent!.Rect!.Width = LeastWidth + Math.Max(0, _shown - 1) * EachWidth;
        for (var i = 0; i < Requires.Length; i++)
        {
            Requires[i].Object.SetActive(i < _shown);
            if (i >= _shown) continue;
            Requires[i].InitView(RequireType.LevelRequirePreview, targets[i]);
            if (AssetUtility.CreateCurveTemplate("popupJellyCurve_in") is not { } pop) continue;
            (pop.info.duration, pop.info.delay) = (PopTime, DelayBefore + DownTime + i * Apart);
            var content = pop.target = Requires[i].Object.Children[0];
            pop.isExecute = true;
            content.GetOrAdd<Group>().Alpha = 0;
            After(pop.info.delay, () => content.Get<Group>()!.Alpha = 1);
        }
    }

    /// <summary>The darkness goes at once, so that the board can be seen while it opens.</summary>
    protected override void OnMoveOut()
    {
        uiBoxOverlayInfo.alphaValue = 0;
        UIBoxOverlay.StaticUpdateView();
        LevelController.current?.OnLevelPreviewMoveOut();
    }

    protected override void OnMovedOut()
    {
        LevelController.current?.LevelDoStart();
        PopupPanelManager.Current!.HideLevelRequirePreviewBox(this);
    }
}
