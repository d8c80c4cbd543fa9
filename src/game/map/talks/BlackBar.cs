using WqKit;

namespace Brisklume;

/// <summary>Black bars above and below a scene that has taken over the map. They are still on their way out when their content has gone.</summary>
public sealed class BlackBar : ContentUIBase<BlackBar>
{
    /// <summary>The two bars.</summary>
    public UIElementEffect above, below;

    protected override void OnCreate() => _content.SetActive(false);

    public override void Show()
    {
        if (IsShow || CutsceneManager.Current?.Has(CutsceneStartType.Block) != true) return;
        SkipButton.Current.Alive()?.Show();
        base.Show();
        above.ShowAnim();
        below.ShowAnim();
    }

    public override void Hide()
    {
        if (!IsShow) return;
        SkipButton.Current.Alive()?.Hide();
        base.Hide();
        above.HideAnim();
        below.HideAnim();
    }
}
