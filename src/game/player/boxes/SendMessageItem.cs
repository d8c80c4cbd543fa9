/*
 * Draws one line of SendMessageBox and reports clicks to it. The choice is kept in Info and not in
 * the view, so a view can be given another line through Show without losing it.
 */
namespace Brisklume;

/// <summary>A friend to choose.</summary>
public sealed class SendMessageItem : Component
{
    public sealed class Info(FriendModel friendModel)
    {
        public FriendModel friendModel { get; } = friendModel;
        public bool selected = true;
    }

    [Authored] HeadIcon _head;
    [Authored] Text _name;
    [Authored] SceneObject _mark;

    SendMessageBox _box;
    Info _line;

    public void Show(SendMessageBox box, Info line)
    {
        (_box, _line) = (box, line);
        _name.Content = line.friendModel.AutomaticName;
        _head.SetFaceBookId(line.friendModel.FbId, line.friendModel.AvatarId);
        _mark.SetActive(line.selected);
    }

    public void OnClick()
    {
        _box.OnItemClick(_line);
        // Read after OnItemClick, which has just flipped the line.
        _mark.SetActive(_line.selected);
    }
}
