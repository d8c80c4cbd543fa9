/*
 * Display fills one portrait, and the gallery calls it again on the same object each time it is
 * shown, so it sets every part anew. OnClick works from the id that Display kept: it clears the
 * saved mark for news and opens the box about that person.
 */
namespace Brisklume;

/// <summary>A portrait in the gallery. Whom the player hasn't met yet is a shadow without a name.</summary>
public sealed class CharacterInfoHeadIcon : Component
{
    static readonly Color Shadow = new(0.23f, 0.13f, 0.07f, 0.42f);

    public Image head;
    public Text name;

    /// <summary>Something about them is new.</summary>
    public SceneObject notiIcon;

    /// <summary>Empty for strangers.</summary>
    public string characterId { get; private set; } = "";

    public void Display(CharacterInfoItem person, bool isNew, bool hidden)
    {
        // An empty id is what makes OnClick do nothing for a stranger.
        characterId = hidden ? "" : person.characterId;
        notiIcon.SetActive(isNew);
        name.Content = hidden ? "???" : LangConfig.Current.GetLangByKey(person.name);
        (head.Picture, head.Color) = (AssetUtility.CreatePortrait(person.characterId), hidden ? Shadow : Color.White);
    }

    public void OnClick()
    {
        if (characterId == "") return;
        SoundManager.ButtonOn();
        // Only a mark that is set gets cleared, so looking again doesn't mark the save as changed.
        if (GameManager.Instance!.User!.GetDataModel<CharacterInfoUserModel>()?.GetCharacterById(characterId) is { NewInfoToCheck: true } known)
        {
            known.NewInfoToCheck = false;
            GameManager.Instance.MarkUserDataSyncIsDirty();
        }
        notiIcon.SetActive(false);
        PopupPanelManager.Current!.ShowCharacterInfoBox(new CharacterInfoBoxData(characterId));
    }
}

public sealed record CharacterInfoBoxData(string cid);
