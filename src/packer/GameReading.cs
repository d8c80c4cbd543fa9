using WqKit;

namespace Packer;

/// <summary>Lets the game's own readers loose on what was made, and notes what they complain of and which values they take.</summary>
sealed class GameReading : IDisposable
{
    readonly int _thread = Environment.CurrentManagedThreadId;
    readonly HashSet<WqJSONObject> _taken = new(ReferenceEqualityComparer.Instance);

    public List<string> Complaints { get; } = [];

    /// <summary>The value that was taken before the first complaint, which is mostly about it.</summary>
    public WqJSONObject? Culprit { get; private set; }

    public GameReading()
    {
        Log.Written += Listen;
        WqJSONObject.Taking += Take;
    }

    public void Dispose()
    {
        Log.Written -= Listen;
        WqJSONObject.Taking -= Take;
    }

    public void Run(Action read)
    {
        try
        {
            read();
        }
        catch (Exception e)
        {
            Complaints.Add(e.Message);
        }
    }

    void Listen(LogLevel level, string message, string trace)
    {
        if (level == LogLevel.Error && Environment.CurrentManagedThreadId == _thread) Complaints.Add(message);
    }

    void Take(WqJSONObject value)
    {
        if (Environment.CurrentManagedThreadId != _thread) return;
        _taken.Add(value);
        if (Complaints.Count == 0) Culprit = value;
    }

    /// <summary>Whether somebody has taken anything of it. Of what is empty there is nothing to take.</summary>
    public bool HasRead(WqJSONObject? value) => value == null || _taken.Contains(value) || value switch
    {
        { dict: { } members } => members.Count == 0 || members.Values.Any(HasRead),
        { list: { } items } => items.Count == 0 || items.Exists(HasRead),
        _ => false,
    };

    /// <summary>The name of a member of which nobody has taken a thing, or none.</summary>
    public string? FirstUnread(WqJSONObject? tree) =>
        tree?.dict?.Select(m => HasRead(m.Value) ? FirstUnread(m.Value) : m.Key).FirstOrDefault(n => n != null) ?? tree?.list?.Select(FirstUnread).FirstOrDefault(n => n != null);
}
