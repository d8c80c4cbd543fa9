using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// The frame rate of the last pictures, and how many were slow since the present scene came. It draws nothing itself: being asked to is how it counts.
/// </summary>
public sealed class FPSHelper : Drawable
{
    public static FPSHelper? Instance { get => field.Alive(); private set; }

    /// <summary>Raised with the scene's name while its record can still be read.</summary>
    public const string EVENT_RECORD_FINISH = "FPSHelper_event_record_finish";

    const int _cacheFPSCount = 60;

    /// <summary>Pictures that come more slowly than this are counted.</summary>
    const float _warnFPSLine = 100 / 3f, _errorFPSLine = 1;

    readonly float[] _cacheFPS = new float[_cacheFPSCount];
    int _cacheIndex, _cached;
    string _eventType = "";
    SceneType? _scene;
    double _lastTime;

    public float CurrFPS { get; private set; }
    public float CacheAverageFPS { get; private set; }
    public float CacheMinFPS { get; private set; }
    public float CacheMaxFPS { get; private set; }

    public float EventTimeCount { get; private set; }
    public ulong EventFrameCount { get; private set; }
    public ulong EventWarnFPSCount { get; private set; }
    public ulong EventErrorFPSCount { get; private set; }

    public bool IsEventRecord => _eventType != "";
    public float EventAverageFPS => EventTimeCount > 0 ? EventFrameCount / EventTimeCount : 0;

    protected override void OnCreate() => Instance = this;

    protected override void OnEnable()
    {
        base.OnEnable();
        _lastTime = Clock.Time;
    }

    protected override void Draw(DrawList list)
    {
        if (GameManager.Instance is { } game && (game.HasLoadingScene ? SceneType.LoadingScene : game.CurrSceneType) is var scene && scene != _scene)
        {
            StartEventRecord($"{scene}");
            _scene = scene;
        }
        Count((float)(Clock.Time - _lastTime));
        _lastTime = Clock.Time;
    }

    /// <summary>One more picture.</summary>
    /// <param name="seconds">Of game time since the one before. While that stands still there is nothing to count.</param>
    internal void Count(float seconds)
    {
        if (seconds <= 0) return;
        CurrFPS = 1 / seconds;
        _cacheFPS[_cacheIndex] = CurrFPS;
        _cacheIndex = (_cacheIndex + 1) % _cacheFPSCount;
        _cached = Math.Min(_cached + 1, _cacheFPSCount);
        var (sum, min, max) = (0f, float.MaxValue, 0f);
        foreach (var fps in _cacheFPS.AsSpan(0, _cached)) (sum, min, max) = (sum + fps, MathF.Min(min, fps), MathF.Max(max, fps));
        (CacheAverageFPS, CacheMinFPS, CacheMaxFPS) = (sum / _cached, min, max);

        if (!IsEventRecord) return;
        EventFrameCount++;
        EventTimeCount += seconds;
        if (CurrFPS < _warnFPSLine) EventWarnFPSCount++;
        if (CurrFPS < _errorFPSLine) EventErrorFPSCount++;
    }

    public void StartEventRecord(string eventType)
    {
        EndEventRecord();
        _eventType = eventType;
    }

    public void EndEventRecord()
    {
        if (!IsEventRecord) return;
        Tracker.Track("fps", _eventType, Written(EventAverageFPS), EventWarnFPSCount, EventErrorFPSCount, Written(EventTimeCount));
        EventManager.ExecuteEvent(EVENT_RECORD_FINISH, _eventType);
        (_eventType, EventTimeCount, EventFrameCount, EventWarnFPSCount, EventErrorFPSCount) = ("", 0, 0, 0, 0);

        static string Written(float value) => value.ToString("0.00", CultureInfo.InvariantCulture);
    }
}
