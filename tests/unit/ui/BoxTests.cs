using Brisklume;
using WqKit;

/// <summary>Boxes as the game opens them, with their own templates.</summary>
public class BoxTests : StageTest
{
    readonly IAssetSource[] _content;
    readonly SceneObject _canvas;

    public BoxTests()
    {
        _content = Assets.MountContent();
        _canvas = new("UI");
        new SceneObject("pools").Add<GameObjectPoolManager>();
        _canvas.Add<Canvas>();
        foreach (var part in new[] { "PopupPanelManager", "UIBoxOverlay", "PromptInfo" }) Assets.Find<SceneObject>(part)!.Clone(_canvas);
        UIManager.Instance!.CreateUIHierarchy();
        Step(2);
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var source in _content) Assets.Unmount(source);
    }

    [Fact]
    public void Darkness()
    {
        PopupPanelManager.Current!.ShowAlert(PopupPanelType.Default, new(), AlertType.OK);
        var s = "";
        for (var i = 0; i < 40; i++) { Step(); s += $"{UIBoxOverlay.Current!.Get<Image>()!.Color.A:0.00}{(UIBoxOverlay.Current!.Object.Active ? "" : "x")} "; }
        Assert.Equal("", s);
    }
}
