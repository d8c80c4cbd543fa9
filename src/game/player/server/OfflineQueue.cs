using WqKit;

namespace Brisklume;

/// <summary>
/// Texts for the game server that outlive the game, oldest first. Each is enciphered like the save, since it may hold one.
/// The first is offered again and again until it has been answered.
/// </summary>
sealed class OfflineQueue(string file)
{
    enum State { Ready, InFlight, Failed }

    List<string>? _entries;
    bool _changed;
    double _nextSave, _since = double.NegativeInfinity;
    State _state;

    List<string> Entries => _entries ??= FileUtil.SafeBinartFormatterReadList<string>(file);

    public void Add(string entry)
    {
        Entries.Add(WqXXTea.EncryptToBase64String(entry, GameManager.SaveKey));
        _changed = true;
    }

    /// <summary>All that still waits.</summary>
    public IEnumerable<string> Waiting => Entries.Select(static entry => WqXXTea.DecryptBase64StringToString(entry, GameManager.SaveKey)).OfType<string>();

    /// <summary>Writes what has changed; what could not be written is tried again after a while.</summary>
    public void Save(float retryDelay)
    {
        if (!_changed || Clock.UnscaledTime < _nextSave) return;
        _changed = !FileUtil.SafeBinaryFormatterWrite(file, Entries);
        if (_changed) _nextSave = Clock.UnscaledTime + retryDelay;
    }

    /// <summary>The first entry, once its turn has come; from then on it is in flight.</summary>
    public string? Take(float interval, float retryDelay)
    {
        if (_state == State.InFlight || Entries.Count == 0) return null;
        if (Clock.UnscaledTime - _since <= (_state == State.Ready ? interval : retryDelay)) return null;
        SetState(State.InFlight);
        var entry = WqXXTea.DecryptBase64StringToString(Entries[0], GameManager.SaveKey);
        if (entry == null) Answered(true, true);
        return entry;
    }

    /// <summary>The first entry has been dealt with, or stays for another try. After a failure the next offer waits longer.</summary>
    public void Answered(bool succeeded, bool done)
    {
        SetState(succeeded ? State.Ready : State.Failed);
        if (!done) return;
        Entries.RemoveAt(0);
        _changed = true;
    }

    void SetState(State state) => (_state, _since) = (state, Clock.UnscaledTime);
}
