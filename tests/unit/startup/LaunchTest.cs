using Brisklume;

namespace StartupTests;

/// <summary>Base of tests that start the game itself, with all its content and a new player.</summary>
public abstract class LaunchTest : StageTest
{
    /// <summary>What each new start has mounted for itself.</summary>
    static readonly List<IAssetSource> More = [];

    readonly string _data = Folders.Data, _content = Folders.Content;
    protected readonly IAssetSource[] Mounted;
    protected readonly string Player = Directory.CreateTempSubdirectory("launch").FullName;

    protected static GameManager Game => GameManager.Instance!;
    protected static UserModel User => Game.User!;
    protected static LoadingTips Cover => LoadingTips.Instance!;

    /// <summary>Whether the game explains itself, which would interrupt most tests.</summary>
    protected virtual bool HasLessons => false;

    /// <summary>Whether somebody lives on the maps. People stand before things, talk and open doors as they like.</summary>
    protected virtual bool HasPeople => true;

    protected LaunchTest()
    {
        Folders.Data = Player;
        // Or a stage without a window, which is fast, would outrun the files that it reads.
        Background.IsWaitedFor = true;
        Scenes.SceneLoaded += _ =>
        {
            if (GameConfig.Instance is { } config) config.enableTutor = HasLessons;
            if (!HasPeople) CharactorConfig.Current.Items.Clear();
        };
        Mounted = Assets.MountContent();
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var source in Mounted.Concat(More)) Assets.Unmount(source);
        More.Clear();
        (Folders.Data, Folders.Content, Background.IsWaitedFor) = (_data, _content, false);
        Directory.Delete(Player, true);
        GC.SuppressFinalize(this);
    }

    /// <summary>The program ends, and can be launched again.</summary>
    protected static void End(Func<DateTimeOffset>? clock = null)
    {
        Runner.Reset();
        More.AddRange(Assets.MountContent());
        Clock.Wall = clock ?? Clock.Wall;
    }

    protected static void Until(Func<bool> reached)
    {
        for (var i = 0; i < 10000 && !reached(); i++) Step();
        Assert.True(reached());
    }

    protected static T? Box<T>() where T : PopupPanel => UIManager.Instance!.GetHolderByType(UIHolderType.Box)?.GetInChildren<T>();

    /// <summary>The box, as soon as it has come.</summary>
    protected static T AwaitBox<T>() where T : PopupPanel
    {
        Until(static () => Box<T>() is { IsShowingOrHiding: false });
        return Box<T>()!;
    }

    protected static bool IsOffered(string path) => Scenes.FindObject(path) is { Active: true };

    protected static void Click(string path) => Click(Scenes.FindObject(path)!);

    protected static void Click(SceneObject button) => ClickAt(Camera.Main!.ToScreen(button.Position));

    protected static void ClickAt(Vector2 at)
    {
        Input.FeedTouch(0, TouchPhase.Began, at);
        Step(2);
        Input.FeedTouch(0, TouchPhase.Ended, at);
        Step(2);
    }

    protected static void Drag(Vector2 from, Vector2 to)
    {
        Input.FeedTouch(0, TouchPhase.Began, from);
        Step(2);
        Input.FeedTouch(0, TouchPhase.Moved, to);
        Step(2);
        Input.FeedTouch(0, TouchPhase.Ended, to);
        Step(2);
    }

    protected static void Drag(CellModel from, CellModel to) => Drag(On(from), On(to));

    /// <summary>Where a cell is seen.</summary>
    protected static Vector2 On(CellModel cell) => Camera.Main!.ToScreen(LevelController.current!.currGridView!.Object.ToWorld(new(cell.col, cell.row, 0)));

    protected static void PressBack()
    {
        Input.FeedKey(Key.Back, true);
        Step(2);
        Input.FeedKey(Key.Back, false);
        Step(2);
    }

    /// <summary>From the first scene to the Play button.</summary>
    protected static void Launch()
    {
        Boot.Start();
        Until(() => IsOffered("PlayButton"));
        Runner.Advance(1);
    }

    /// <summary>From there to the map.</summary>
    protected static void PressPlay()
    {
        Click("PlayButton");
        Until(static () => Game.isMapScene && Scenes.Find("LauncherScene") == null);
    }

    protected static void EnterMap()
    {
        Launch();
        PressPlay();
    }

    /// <summary>The player may swap.</summary>
    protected static void UntilLevelBegins() => Until(static () => !Game.HasLoadingScene && LevelController.current.Alive()?.IsOperatable() == true);
}
