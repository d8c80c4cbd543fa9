/*
 * Builds one toggle for each portrait id by cloning the holder's first child, and writes the id to
 * the user as soon as a toggle goes on. The order of the children links toggles to ids, so nothing
 * else may be put among them.
 */
namespace Brisklume;

/// <summary>Lets the player choose a portrait.</summary>
public sealed class ChooseAvatarBox : PopupPanel
{
    /// <summary>Holds the first portrait, which is the pattern of the others.</summary>
    [Authored] SceneObject _avatars;

    static UserModel User => GameManager.Instance!.User!;

    protected override void OnCreate()
    {
        base.OnCreate();
        var first = _avatars.Children[0];
        for (var id = 1; id <= HeadIcon.AvatarCount; id++) AddChoice(id == 1 ? first : first.Clone(_avatars), id);
    }

    void AddChoice(SceneObject choice, int id)
    {
        choice.GetInChildren<HeadIcon>()!.SetFaceBookId("", id);
        choice.Get<Toggle>()!.Changed += on =>
        {
            // The toggle that goes off is ignored.
            if (on) User.avataId = id;
        };
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        // Ids count from 1 and children from 0, so id 3 marks child 2; an id out of range marks
        // none.
        if (User.avataId is > 0 and <= HeadIcon.AvatarCount and var id) _avatars.Children[id - 1].Get<Toggle>()!.Set(true, tell: false);
    }

    public void OnClose() => PopupPanelManager.Current?.HideChooseAvatarBox(this, PopupPanelCloseType.Close);

    public override bool CanEscape() => EscapeBy(OnClose);
}
