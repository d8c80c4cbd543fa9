using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>The button of a booster that is used on the board.</summary>
public sealed class LevelBottomBarItem : Component
{
    const int MovesInOne = 5;

    public PropsType type;

    /// <summary>Behind a booster that is open, and behind one that is not but of which the player has won some.</summary>
    public Image LockedBG, LockedHalfBG;
    public Image daojuImage;

    /// <summary>How many are left, and a sign that more can be bought.</summary>
    public SceneObject numBg, plusIcon;
    public Text numText;

    /// <summary>Without it the button is neither seen nor pressed.</summary>
    public bool Show
    {
        get;
        set
        {
            field = value;
            UpdateView();
        }
    }

    static UserModel User => GameManager.Instance!.User!;
    bool IsUnlocked => PropConfig.Current.IsPropUnlock(type, User.CurrMaxLevel);

    public void UpdateView()
    {
        Object.SetActive(Show);
        if (!Show) return;
        var (unlocked, count) = (IsUnlocked, User.GetProp(type));
        var won = unlocked ? 0 : count - PropConfig.Current.GetPropInitNum(type);
        Get<Button>()?.Interactable = unlocked;
        LockedBG.Object.SetActive(unlocked);
        daojuImage.Object.SetActive(unlocked);
        numBg.SetActive(unlocked && count > 0);
        plusIcon.SetActive(unlocked && count <= 0);
        LockedHalfBG.Object.SetActive(won > 0);
        numText.Content = count.ToString(CultureInfo.InvariantCulture);
        if (won > 0) LockedHalfBG.Object.GetInChildren<Text>()!.Content = won.ToString(CultureInfo.InvariantCulture);
    }

    internal static void AddMoves(LevelModel level)
    {
        GamePlayTracker.Instance.TrackUsePropOperation(PropsType.Add5Moves, 0, 0);
        level.moves += MovesInOne;
        EventManager.ExecuteEvent(LevelTopBar.MOVES_START_UPDATE, level.moves);
    }

    public void OnCliked()
    {
        if (!Show || LevelController.current.Alive() is not { } level || !level.IsOperatable() || !IsUnlocked) return;
        if (User.GetProp(type) <= 0)
        {
            PopupPanelManager.Current?.ShowPropBuyBox(new((int)type, (int)SysteItemType.Prop), PopupPanelWayType.Normal);
            TutorManager.Instance!.TutoDone();
            return;
        }
        if (type == PropsType.Add5Moves)
        {
            AddMoves(level.level!);
            User.ReduceProp(type, 1, 0);
            return;
        }
        if (LevelBottomBar.IsInTheWay) return;
        if (TutorManager.isTutorAct) TutorManager.Instance!.TutoDone();
        LevelBottomBar.current?.Press(this);
    }
}
