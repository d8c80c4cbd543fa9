using WqKit;

namespace Brisklume;

/// <summary>The screen that covers the game while scenes change. There is one, kept for the whole run.</summary>
public sealed class LoadingTips : Component
{
    const string PicShowAnimName = "in", PicHideAnimName = "out";

    /// <summary>Seconds of play after which a level gets another look.</summary>
    const long SkinStep = 72000;

    public static LoadingTips? Instance { get; private set; }

    public Canvas canvas;
    public ProgressBar progressBar;

    /// <summary>How many big pictures there are.</summary>
    public int MaxBigPic = 1;
    public bool[] showMidPic = new bool[3];

    /// <summary>The next time that the screen is closed, every text changes to another language.</summary>
    [Runtime] public bool sendLangChangeEvent;

    /// <summary>From the moment that it begins to close until it begins to open.</summary>
    public bool isLoading { get; private set; }

    readonly Dictionary<LoadingAnimType, LoadingAnimBase> _anims = [];
    LoadingAnimType _type;
    int _lastBigPic = -1;
    bool _showProgress;
    Action? _callback;

    protected override void OnCreate()
    {
        if (Instance.Alive() != null)
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        Object.Keep();
        Scenes.SceneLoaded += OnSceneLoaded;
        Object.SetActive(false);
    }

    protected override void OnDestroy()
    {
        Scenes.SceneLoaded -= OnSceneLoaded;
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void OnSceneLoaded(Scene scene) => AttachCanvas();

    void AttachCanvas()
    {
        canvas.Camera = Camera.Main;
        canvas.PlaneDistance = 0.5f;
    }

    /// <summary>Pictures in the middle of the closed screen.</summary>
    public Skeleton[] MidPic => Anim?.MidPic ?? [];

    /// <summary>The motion of the current kind, made when it is first needed.</summary>
    LoadingAnimBase? Anim
    {
        get
        {
            if (_anims.GetValueOrDefault(_type).Alive() is { } known) return known;
            if (AssetUtility.InstantiatePrefab(_type.ToString(), true, true, true) is not { } made) return null;
            var anim = made.Get<LoadingAnimBase>();
            if (anim == null)
            {
                made.Destroy();
                return null;
            }
            made.SetParent(Object, false);
            (made.LocalPosition, made.LocalScale, made.LocalRotation, made.SiblingIndex) = (Vector3.Zero, Vector3.One, Quaternion.Identity, 0);
            anim.SetCallback(ShowFinish, HideFinish);
            return _anims[_type] = anim;
        }
    }

    /// <summary>Closes the screen; the callback runs when nothing of the game is to be seen any more.</summary>
    public void Show(bool showProgress, Action? callback, LoadingAnimType type)
    {
        (_type, isLoading, _callback, _showProgress) = (type, true, callback, showProgress);
        AttachCanvas();
        UIManager.Instance?.ShowUILoadingOverlay();
        Object.SetActive(true);
        progressBar.Object.SetActive(false);
        if (Anim is not { } anim)
        {
            ShowFinish();
            return;
        }
        // It may close again while it is still opening.
        foreach (var picture in anim.MidPic) picture.Completed -= PicHideAnimCallback;
        anim.SetSkin(ChooseSkin(anim));
        anim.Play(true);
        SoundManager.WallPaperTransition();
        if (showMidPic.Length == anim.MidPic.Length) ChooseBigPicture(anim.MidPic);
    }

    void ChooseBigPicture(Skeleton[] pictures)
    {
        for (var i = 0; i < pictures.Length; i++)
        {
            showMidPic[i] = i == 0;
            pictures[i].Object.SetActive(false);
        }
        var index = Rng.Range(0, MaxBigPic);
        if (index == _lastBigPic) index = index + 1 >= MaxBigPic ? 0 : index + 1;
        _lastBigPic = index;
        pictures[0].Skin = "big_" + (index + 1);
        pictures[0].SetToSetupPose();
        pictures[0].Object.LocalPosition = Vector3.Zero;
    }

    void ShowFinish()
    {
        if (sendLangChangeEvent)
        {
            sendLangChangeEvent = false;
            EventManager.ExecuteEvent(UITextLanguage.CHANGE_UI_LANG_CONTENT_EVENT);
        }
        if (_showProgress)
        {
            progressBar.Object.SetActive(true);
            progressBar.SetValueImmedia(0);
        }
        foreach (var picture in ShownPictures())
        {
            picture.Object.SetActive(true);
            picture.Play(PicShowAnimName);
            picture.Advance(0);
        }
        RunCallback();
    }

    IEnumerable<Skeleton> ShownPictures() => MidPic.Where((_, i) => i < showMidPic.Length && showMidPic[i]);

    void RunCallback()
    {
        var callback = _callback;
        _callback = null;
        callback.Tell();
    }

    /// <summary>Opens the screen; the callback runs when the game is all to be seen. A screen that isn't shown drops it.</summary>
    public void Hide(Action? callback)
    {
        isLoading = false;
        if (!Object.Active) return;
        AttachCanvas();
        _callback = callback;
        progressBar.Object.SetActive(false);
        var shown = ShownPictures().ToArray();
        if (shown.Length == 0 || !shown[0].Has(PicHideAnimName))
        {
            Unfold();
            return;
        }
        shown[0].Completed += PicHideAnimCallback;
        foreach (var picture in shown) picture.Play(PicHideAnimName);
    }

    void PicHideAnimCallback(TrackEntry entry)
    {
        foreach (var picture in MidPic) picture.Completed -= PicHideAnimCallback;
        Unfold();
    }

    void Unfold()
    {
        if (Anim is { } anim) anim.Play(false);
        else HideFinish();
    }

    void HideFinish()
    {
        Object.SetActive(false);
        UIManager.Instance?.HideUILoadingOverlay();
        // Whoever is called back may close the screen again, which makes its own motion.
        if (_anims.Remove(_type, out var anim)) anim.Alive()?.Object.Destroy();
        RunCallback();
    }

    public void SetProgress(float value) => progressBar.SetValueTween(value);

    public void SetProgressFinished(Action callback) => progressBar.finishedCallback = callback;

    /// <summary>A level keeps its look for twenty hours of play; elsewhere chance decides.</summary>
    int ChooseSkin(LoadingAnimBase anim)
    {
        var game = GameManager.Instance;
        if (game?.User is not { } user) return -1;
        var (toLevel, backToMap) = (game.isLevelScene, game.isMapScene && game.LastSceneType == SceneType.LevelScene);
        if (!toLevel && !backToMap) return -1;
        var status = user.loadingTipsStatus;
        if (toLevel && game.CurrLevelStatus is { } record)
        {
            if (record.PlayCount <= 0) return NewSkin(status, anim, 1);
            if (record.PlayTime > status.SkinChangedTimes * SkinStep)
            {
                var steps = (record.PlayTime + SkinStep - 1) / SkinStep - status.SkinChangedTimes;
                if (steps < 99) return NewSkin(status, anim, status.SkinChangedTimes + (int)steps);
                record.PlayTime = 0;
                return NewSkin(status, anim, 1);
            }
        }
        return status.SkinIndex >= 0 ? status.SkinIndex : NewSkin(status, anim, 1);
    }

    static int NewSkin(LoadingTipsSkinStatus status, LoadingAnimBase anim, int changedTimes)
    {
        var count = anim.GetSkinCount();
        var skin = Rng.Range(1, count);
        if (skin == status.SkinIndex) skin = status.SkinIndex + 1 >= count ? 1 : status.SkinIndex + 1;
        (status.SkinIndex, status.SkinChangedTimes) = (skin, changedTimes);
        return skin;
    }
}
