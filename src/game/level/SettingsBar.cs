namespace Brisklume;

/// <summary>The settings button of a level. It unfolds into switches for music and sounds, and the way out.</summary>
public sealed class SettingsBar : Component, IEscape
{
    /// <summary>On means folded.</summary>
    public Toggle btSetting;
    public Toggle btBGM, btSounds;
    public Button btExit;

    /// <summary>Seen while it is unfolded: what the switches stand on, and what takes the touches beside it.</summary>
    public SceneObject bg;
    public SceneObject? uid;

    [Authored] Animator _animator;

    public static SettingsBar? Current { get; private set; }

    static UserModel? User => GameManager.Instance?.User;

    protected override void OnCreate()
    {
        Current = this;
        Object.Tag = EscapeTraverse.Tag;
        btSetting.Changed += _ => OnBtSettingClick();
        btBGM.Changed += static on => User?.MusicEnabled = on;
        btSounds.Changed += static on => User?.SoundEnabled = on;
        btExit.Clicked += OnBtExitClick;
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Current, this)) Current = null;
    }

    protected override void OnStart()
    {
        btSetting.Set(true, tell: false);
        btBGM.Set(User?.MusicEnabled == true, tell: false);
        btSounds.Set(User?.SoundEnabled == true, tell: false);
        SwitchActiveState();
        btExit.Interactable = LevelController.current.Alive()?.CanQuitLevel != false;
    }

    /// <summary>Folds or unfolds as the toggle says.</summary>
    void SwitchActiveState()
    {
        var folded = btSetting.On;
        _animator.Play(folded ? "Closing" : "Openning");
        Object.SiblingIndex = folded ? 0 : int.MaxValue;
        bg.SetActive(!folded);
        uid?.SetActive(!folded);
    }

    /// <summary>While pieces move the bar stays as it is.</summary>
    void OnBtSettingClick()
    {
        if (LevelController.current.Alive()?.IsOperatable() == false) btSetting.Set(!btSetting.On, tell: false);
        else SwitchActiveState();
    }

    public void OnTouchOverlay() => btSetting.On = true;

    public bool CanEscape()
    {
        if (btSetting.On) return false;
        OnTouchOverlay();
        return true;
    }

    void OnBtExitClick()
    {
        OnTouchOverlay();
        if (LevelController.current.Alive() is { } level) level.UserChoseQuitLevel();
        else GameManager.Instance?.GotoLauncherScene();
    }

    /// <summary>Nobody needs it any more.</summary>
    public void OnLevelWin()
    {
        btSetting.Interactable = false;
        if (btSetting.On) return;
        btSetting.Set(true, tell: false);
        SwitchActiveState();
    }
}
