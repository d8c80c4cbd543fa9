using WqKit;

namespace Brisklume;

/// <summary>A race against rivals whom the game makes up. Pieces of one kind, from levels that the player wins, bring him forward.</summary>
public abstract class RaceActivityController : MapActivityController
{
    /// <summary>Pieces that this level has brought so far.</summary>
    protected abstract int CountOf(LevelLog level);

    /// <summary>The player gets so many for good.</summary>
    protected abstract void AddPieces(int count);

    public int PiecesInLevel => LevelController.current.Alive() is { } level ? CountOf(level.levelLog) : 0;

    /// <summary>Those of them that he has already, when it is won.</summary>
    public int PiecesGot { get; private set; }

    /// <summary>What he passed on the last day on which he played: rivals are as busy as he is.</summary>
    protected static int LastDayLevels => User?.GetDataModel<DailyPassLevelCountUserModel>()?.DailyPassLevelCount ?? 0;

    /// <summary>From when to when rivals play. Nobody has a lead over a player who meets the race late: for him it begins with that day.</summary>
    protected (long Opened, long Now) RivalTime
    {
        get
        {
            var (opened, closed, model) = (GetConfig().OpenTime, GetConfig().CloseTime, GetUserModel());
            if (model.startTime > opened) opened += (model.startTime - opened) / RaceRival.Day * RaceRival.Day;
            return (opened, Math.Min(model.lastRefreshTime, closed));
        }
    }

    public override void Init()
    {
        base.Init();
        EventManager.RegisterEvent<int>(LevelController.LEVEL_WIN_GOT_COIN, OnLevelWinGotCoin);
    }

    public override void OnClosed()
    {
        EventManager.UnregisterEvent<int>(LevelController.LEVEL_WIN_GOT_COIN, OnLevelWinGotCoin);
        base.OnClosed();
    }

    public override void OnLevelStart()
    {
        base.OnLevelStart();
        PiecesGot = 0;
    }

    public override void OnLevelWin() => TakePieces();

    /// <summary>The bonus brings some more: they are the player's as soon as its coins are.</summary>
    void OnLevelWinGotCoin(int coins) => TakePieces();
    public override void OnLevelComplete() => TakePieces();

    void TakePieces()
    {
        if (!CountsLevel) return;
        AddPieces(PiecesInLevel - PiecesGot);
        PiecesGot = PiecesInLevel;
    }

    protected bool HasPiecesToLose => CountsLevel && PiecesInLevel > 0;
}
