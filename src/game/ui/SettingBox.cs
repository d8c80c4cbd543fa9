using WqKit;

namespace Brisklume;

/// <summary>Somebody who can be named in the settings.</summary>
[Authored]
public sealed class NameItem
{
    public string name = "";

    /// <summary>Shown before that is possible, and from then on.</summary>
    public SceneObject lockView, unlockView;

    /// <summary>What it is called.</summary>
    public Text label;
}

/// <summary>Music, sounds, reminders and language, the names that the player gives, and the ways to the player's face, achievements and questions.</summary>
public sealed class SettingBox : PopupPanel
{
    public NameItem[] nameItems = [];
    public SceneObject rateButton, achievementButton, infoButton;
    public Toggle musicToggle, soundToggle, remindersToggle;

    /// <summary>Only where there is a desktop that shows them.</summary>
    public SceneObject[] reminders = [];

    static UserModel User => GameManager.Instance!.User!;
    static PopupPanelManager Boxes => PopupPanelManager.Current!;

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent(LanguageSettingComfirmBox.ON_SURE, OnClose);
        musicToggle.Changed += static on => User.MusicEnabled = on;
        soundToggle.Changed += static on => User.SoundEnabled = on;
        remindersToggle.Changed += static on => NotificationManager.IsAllowed = on;
        for (var i = 0; i < nameItems.Length; i++)
        {
            var index = i;
            nameItems[i].unlockView.Get<Button>()!.Clicked += () => OnChangeName(index);
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent(LanguageSettingComfirmBox.ON_SURE, OnClose);
    }

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        musicToggle.Set(User.MusicEnabled, tell: false);
        soundToggle.Set(User.SoundEnabled, tell: false);
        foreach (var part in reminders) part.SetActive(NotificationManager.Notifier != null);
        remindersToggle.Set(NotificationManager.IsAllowed, tell: false);
        achievementButton.SetActive(VexaSocial.Instance?.Activeable == true);
        rateButton.SetActive(AssetUtility.LoadAsset("Popup/MapUIRatingGame", check: false) != null);
        infoButton.SetActive(Number != "");
        ShowNames();
    }

    /// <summary>The one under which the server knows the player; empty until it does.</summary>
    static string Number => User.devId != "" ? User.devId : User.fbId;

    /// <summary>A name may just have been given.</summary>
    void ShowNames()
    {
        foreach (var item in nameItems)
        {
            var open = ObjectNameConfig.Current.IsUnlocked(item.name, User);
            item.lockView.SetActive(!open);
            item.unlockView.SetActive(open);
            if (open) item.label.Content = User.GetObjectName(item.name);
        }
    }

    public void OnLanguage() => Boxes.ShowLanguageSettingBox();
    public void OnHelp() => VuzHelpshift.ShowFAQs();
    public void OnAvatar() => Boxes.ShowChooseAvatarBox();
    public void OnRate() => Boxes.ShowEvaluationBox();
    public void OnAchievement() => VexaSocial.Instance?.ShowAchievementsUI();

    public void OnChangeName(int index) => Boxes.ShowInputNameBox(nameItems[index].name, box => box.OnHideDone += ShowNames);

    /// <summary>What the makers ask for when something is wrong.</summary>
    public void OnUserInfo() =>
        Boxes.ShowAlert(PopupPanelType.Alert_UserId, new AlertInfo { content = Number }, AlertType.Close);

    public void OnClose()
    {
        if (!IsHiding) Boxes.HideSettingBox(this, PopupPanelCloseType.Close);
    }

    public override bool CanEscape() => EscapeBy(OnClose);
}
