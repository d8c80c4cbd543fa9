using System.Globalization;

namespace Brisklume;

/// <summary>Lists the achievements; those that the player has come first.</summary>
public sealed class AchievementsBox : PopupPanel
{
    /// <summary>The pattern of all rows, where they are listed.</summary>
    [Authored] AchievementItem _firstItem;
    [Authored] Text _count;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        string[] ids = [.. LocalGamesService.AllAchievements.OrderByDescending(LocalGamesService.Has)];
        foreach (var id in ids) _firstItem.Object.Clone(_firstItem.Object.Parent).Get<AchievementItem>()!.Show(id, LocalGamesService.Has(id));
        _firstItem.Object.SetActive(false);
        _count.Content = string.Create(CultureInfo.InvariantCulture, $"{ids.Count(LocalGamesService.Has)} / {ids.Length}");
    }

    public void OnClose() => PopupPanelManager.Current?.HideAchievementsBox(this);

    public override bool CanEscape() => EscapeBy(OnClose);
}

/// <summary>One of them: a stamp in its place, or a faint picture of what will be on it.</summary>
public sealed class AchievementItem : Component
{
    [Authored] UITextLanguage _name, _description;
    [Authored] SceneObject _stamp;
    [Authored] Image _picture;

    public void Show(string id, bool got)
    {
        _name.langKeyTail = _description.langKeyTail = id;
        _stamp.SetActive(got);
        _picture.Picture = AssetUtility.CreateIconImage(id);
        _picture.Color = Color.White.WithAlpha(got ? 1 : 0.35f);
    }
}
