/*
 * Fills the box about one person as it starts to appear, by the id in the CharacterInfoBoxData it
 * was opened with. Texts and portrait come from the configuration, the fun facts from what the
 * player has unlocked. ShowFacts then builds the list from a single template line.
 */
using WqKit;

namespace Brisklume;

/// <summary>Somebody of the story: who it is, and what the player has learnt about them.</summary>
public sealed class CharacterInfoPanel : PopupPanel
{
    public Text fullName, relation, biography;
    public Image headIcon;

    /// <summary>The first line of what was learnt; the others are copies of it.</summary>
    public SceneObject funFact;

    public override bool CanEscape() => EscapeBy(OnClose);

    protected override void OnShowEffectStart()
    {
        var id = ((CharacterInfoBoxData)popupPanelAnimInfo!.data!).cid;
        if (CharacterInfoConfig.Current.characterInfos.GetValueOrDefault(id) is { } person)
        {
            var texts = LangConfig.Current;
            (fullName.Content, relation.Content, biography.Content) = (texts.GetLangByKey(person.fullName), texts.GetLangByKey(person.relationship), texts.GetLangByKey(person.biography));
            headIcon.Picture = AssetUtility.CreatePortrait(id);
        }
        ShowFacts(GameManager.Instance!.User!.GetDataModel<CharacterInfoUserModel>()?.GetCharacterById(id)?.unlockedFunFacts ?? []);
        base.OnShowEffectStart();
    }

    void ShowFacts(IReadOnlyList<string> ids)
    {
        // ToList fixes what is to be destroyed before the first copy goes, so the walk doesn't run
        // over children that are changing.
        foreach (var copy in funFact.Parent!.Children.Where(line => line != funFact).ToList()) copy.Destroy();
        funFact.SetActive(false);
        foreach (var id in ids)
        {
            if (CharacterInfoConfig.Current.funfacts.GetValueOrDefault(id) is not { } fact)
            {
                WqDebug.LogError("Can't get fun fact config:" + id);
                continue;
            }
            // An inactive template means that no fact has been written yet. With three ids of
            // which the first is unknown, the second takes the template and the third a copy.
            var line = funFact.ActiveSelf ? funFact.Clone(funFact.Parent) : funFact;
            line.SetActive(true);
            line.GetInChildren<Text>(true)!.Content = LangConfig.Current.GetLangByKey(fact.text);
        }
    }

    public void OnClose() => PopupPanelManager.Current!.HideCharacterInfoBox(this);
}
