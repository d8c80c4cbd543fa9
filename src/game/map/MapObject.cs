using WqKit;

namespace Brisklume;

/// <summary>A thing or person of the map, named by its id. It can be pressed, held and clicked, and wears what the player's progress calls for.</summary>
public abstract class MapObject : Component
{
    /// <summary>Seconds until a press counts as held.</summary>
    protected const float HoldTime = 0.2f;

    double? _pressedAt;

    public string id => Object.Name;
    public MapObjectItem? MapObjectItem => MapObjectConfig.Current.GetItem(id);
    public bool IsPuase { get; private set; }

    /// <summary>Whose house it stands in.</summary>
    protected static UserModel? Owner => MapManager.Current.Alive()?.User;

    public virtual int Skin => MapObjectItem?.Skin(Owner) ?? 0;
    public bool IsActive => MapObjectItem?.IsActive(Owner) == true;

    protected override void OnCreate()
    {
        Object.Name = Object.Name.Replace("(Clone)", "");
        if (MapObjectItem == null)
        {
            WqDebug.LogError($"Could not find \"{id}\" mapObject config.");
            Object.SetActive(false);
            return;
        }
        var listener = PointerListener.Of(Object);
        listener.Down += _ => _pressedAt = CanPress ? Clock.UnscaledTime : null;
        listener.Up += _ => CancelPress();
        listener.Clicked += _ =>
        {
            if (CanClick) OnClick();
        };
    }

    /// <summary>What is said here comes from this place.</summary>
    public virtual SceneObject TalkPoint => Object;

    public virtual void SetSkin(int skin) { }
    public void RecoverSkin() => SetSkin(Skin);
    public virtual void PlayAnim(string name, bool loop = false, float startTime = 0) { }

    public virtual bool CanClick => MapManager.Current.Alive()?.IsPause != true;
    bool CanPress => CanClick && MapManager.Current.Alive()?.mapCamera is not { IsOperating: true };

    protected virtual void OnClick() => MapManager.Current.Alive()?.ClickObject(id);

    /// <summary>Each frame while it is held; null once it isn't any more.</summary>
    public virtual void OnHoldPress(float? seconds) { }

    /// <summary>False when that is no change.</summary>
    public virtual bool PauseOrResume(bool pause)
    {
        if (IsPuase == pause) return false;
        IsPuase = pause;
        return true;
    }

    public void CancelPress()
    {
        if (_pressedAt == null) return;
        _pressedAt = null;
        OnHoldPress(null);
    }

    /// <summary>Each frame, called by the map.</summary>
    public virtual void Step()
    {
        if (_pressedAt is not { } since) return;
        if (!CanPress) CancelPress();
        else if (Clock.UnscaledTime - since is > HoldTime and var held) OnHoldPress((float)held);
    }
}
