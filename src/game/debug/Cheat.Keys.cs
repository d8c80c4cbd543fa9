using System.Globalization;
using WqKit;

namespace Brisklume;

// Keys for what the makers do all the time.
public sealed partial class Cheat
{
    void FollowKeys()
    {
        if (Control.Focused is InputField) return;
        if (Input.Pressed(Key.S)) Note(CaptrueTool.Capture(1));
        if (Input.Pressed(Key.W) && !UIBoxOverlay.HasBox && LevelController.current.Alive() is { } level && level.IsOperatable()) level.CheatWin();
        if (Input.Pressed(Key.H)) ConnectingServerCanvas.instance?.Hide();
        if (Neighbours(Key.A) != null) GameManager.Instance!.User!.AddFriendModel("testfriend" + Rng.Range(0, 10_000_000).ToString(CultureInfo.InvariantCulture));
        if (Neighbours(Key.C) != null) GameManager.Instance!.User!.ClearFriendModels();
        Neighbours(Key.H)?.Hide(VuzEnvStatus.Cutscene, "", CutsceneStartType.Block);
    }

    /// <summary>Their page, if it is open and the key is for it.</summary>
    static MapUISocial? Neighbours(Key key) => Input.Pressed(key) && SingleObject.Get<MapUISocial>() is { IsActive: true } page ? page : null;
}
