namespace Brisklume;

/// <summary>A small thing that a lesson does as it begins or ends. Whatever isn't open then stays as it is.</summary>
public abstract class ProjectBaseEvent : Component
{
    public abstract void Execute();
}

public sealed class ProjectCloseMailBoxEvent : ProjectBaseEvent
{
    public override void Execute() => MailBoxUI.current.Alive()?.OnClose();
}

public sealed class ProjectCloseUpShowEvent : ProjectBaseEvent
{
    public string id = "";

    public override void Execute() => Closeup.Current.Alive()?.ShowById(id);
}

/// <summary>The next neighbour whom the player meets has this look of a thing, or of one that is only named a look that the player lacks.</summary>
public sealed class ProjectFakeVisitEvent : ProjectBaseEvent
{
    public string skinKey = "";

    public override void Execute() =>
        VuzEnvController.current.Alive()?.fakeSkinKey = SkinItem.GetIdAndIndex(skinKey).Id != "" ? skinKey : GameManager.Instance!.User!.FindLockedSkin(skinKey);
}

public sealed class ProjectVuzUIMailBoxEntryAnimEvent : ProjectBaseEvent
{
    public bool show = true;

    public override void Execute()
    {
        if (Scenes.FindObject("/UI")?.GetInChildren<VuzUIMailBoxEntry>(true) is not { } entry) return;
        if (show) entry.Show();
        else entry.Hide();
    }
}

/// <summary>Brings a letter into sight.</summary>
public sealed class ProjectSetMailBoxActiveItemEvent : ProjectBaseEvent
{
    public string id = "";

    public override void Execute() => MailBoxUI.current.Alive()?.ScrollToItem(id);
}

public sealed class ProjectSkinCustomizePanelCloseEvent : ProjectBaseEvent
{
    public override void Execute() => SkinCustomizePanel.Current.Alive()?.Hide();
}

public sealed class ProjectTimeSpeedUpShowEvent : ProjectBaseEvent
{
    public string id = "";

    public override void Execute()
    {
        // The player may have opened another box meanwhile.
        if (!UIBoxOverlay.HasBox) PopupPanelManager.Current!.ShowTimeSpeedUpBox(id, PopupPanelWayType.Normal, null);
    }
}

public sealed class ProjectUserModelAddCashEvent : ProjectBaseEvent
{
    public int num;
    public TrackGotSource source;

    public override void Execute() => GameManager.Instance!.User!.AddCash(num, source);
}
