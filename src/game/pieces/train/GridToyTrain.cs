namespace Brisklume;

/// <summary>Shows the toy train of a board: its carriages on the track, what they push out of the way, and how they are heard.</summary>
public sealed class GridToyTrain : Component
{
    const float QuietVolume = 0.3f, SwellTime = 0.4f;

    readonly List<ElementTrainCarriage> _carriages = [];
    Voice? _sound;
    int _arrived;
    TrainRoll? _roll;

    [Runtime] public ToyTrainModel model;

    static Grid? Board => LevelController.current.Alive()?.currGridView;

    ElementTrainStation? Station => Board?.GetElement(model.trainTracks[^1].element) as ElementTrainStation;

    List<ElementTrainCarriage> Carriages
    {
        get
        {
            if (_carriages.Count == 0)
                foreach (var carriage in model.trainCarriages)
                    if (Board?.GetElement(carriage) is ElementTrainCarriage view) _carriages.Add(view);
            return _carriages;
        }
    }

    // ---- what holds it together

    /// <summary>Before the carriages, over the ends of two.</summary>
    const float CouplingDepth = -0.1f, CouplingWidth = 1.7f;

    readonly List<SceneObject> _couplings = [];

    protected override void OnLateUpdate()
    {
        for (var i = 1; i < Carriages.Count; i++)
        {
            if (_couplings.Count < i) _couplings.Add(NewCoupling());
            var bar = _couplings[i - 1];
            bar.SetActive(_carriages[i - 1].Alive() is { IsCollected: false } && _carriages[i].Alive() is { IsCollected: false });
            if (!bar.ActiveSelf) continue;
            var (front, back) = (_carriages[i - 1].Object.LocalPosition, _carriages[i].Object.LocalPosition);
            var way = back - front;
            bar.LocalPosition = (front + way / 2) with { Z = CouplingDepth };
            bar.LocalAngles = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
            bar.LocalScale = new(MathF.Sqrt(way.X * way.X + way.Y * way.Y), CouplingWidth, 1);
        }
    }

    static SceneObject NewCoupling()
    {
        var bar = AssetUtility.InstantiatePrefab("Level/TrainTracks/Coupling") ?? new("Coupling");
        bar.SetParent(Board!.GetHolder(GridHolderType.Elements), keepWorld: false);
        GridMask.MaskObject(bar, true);
        return bar;
    }

    // ---- its rides

    internal void BeginRoll(TrainRoll roll)
    {
        (_roll, _nextPuff) = (roll, 0);
        if (GameManager.Instance?.User is { SoundEnabled: false } || SoundManager.Instance?.GetCatchedAudioClip(SoundManager.toyTrainForwardName) is not { } clip) return;
        _sound ??= Object.Add<Voice>();
        (_sound.Clip, _sound.Loop, _sound.Volume) = (clip, true, QuietVolume);
        _sound.Play();
    }

    /// <summary>Puts everything where it is at this time of the ride.</summary>
    internal void Show(TrainRoll roll, float time)
    {
        for (var i = 0; i < roll.Rides.Count && i < Carriages.Count; i++) _carriages[i].Show(roll.Rides[i], time);
        if (roll.Wins) ShowStation(roll, time);
        ShowPushed(roll, time);
        ShowSteam(roll.Rides[0], time);
        var left = roll.Rides[^1].Arrival - time;
        _sound.Alive()?.Volume = QuietVolume + (1 - QuietVolume) * Math.Clamp(MathF.Min(time, roll.Wins ? SwellTime : left) / SwellTime, 0, 1);
        if (left <= 0) _sound.Alive()?.Stop();
    }

    const float PuffInterval = 0.17f;

    /// <summary>The time of the ride at which the chimney puffs again.</summary>
    float _nextPuff;

    void ShowSteam(TrainRoll.Ride head, float time)
    {
        if (time < _nextPuff || time < head.Start || time >= head.Arrival || head.IsBlocked || Carriages is not [{ Live: true } engine, ..]) return;
        _nextPuff = time + PuffInterval;
        EffectController.current?.ShowEffectAndDestroy("Effects/Particle/Train/steam", engine.Object.LocalPosition with { Z = 0 });
    }

    void ShowStation(TrainRoll roll, float time)
    {
        if (time > roll.Rides[0].Start + roll.Rides[0].Way.Seconds) Station?.TrainRollBegin();
        var arrived = roll.Rides.Count(ride => time >= ride.Arrival);
        if (arrived > _arrived) Station?.OneCarriageIn();
        _arrived = arrived;
    }

    /// <summary>A piece in the way shrinks before the head and grows again behind the last carriage, where it lies by now.</summary>
    void ShowPushed(TrainRoll roll, float time)
    {
        var (head, tail) = (roll.Rides[0], roll.Rides[^1]);
        var (gone, back) = (head.At(time), tail.At(time));
        for (var i = 1; i <= model.trainCarriages.Count + head.Cells.Count && i - 1 < tail.Cells.Count; i++)
        {
            // The i-th cell that the tail leaves holds the piece that the head met in its i-th.
            if (Board?.GetElement(tail.Cells[i - 1].element) is not { } piece || piece is ElementTrainCarriage || i >= head.Cells.Count) continue;
            var hidden = Math.Clamp(2 * (gone - (i - 1)), 0, 1);
            var shown = Math.Clamp(2 * (back - (i - 1) - 0.5f), 0, 1);
            var cell = shown > 0 ? tail.Cells[i - 1] : head.Cells[i];
            piece.PlaceAt(new(cell.col, cell.row));
            piece.childNode?.LocalScale = piece.childNOdeInitLocalScale * MathF.Max(MathF.Max(1 - hidden, shown), 0.001f);
        }
    }

    internal void EndRoll()
    {
        if (_roll == null) return;
        Show(_roll, _roll.Seconds);
        _sound.Alive()?.Stop();
        _roll = null;
        foreach (var carriage in _carriages) carriage.Alive()?.ShowStillAnim();
    }

    public void OnTicketCollect()
    {
        for (var i = 0; i < Carriages.Count; i++) _carriages[i].Alive()?.React("collect_", 0.2f + 0.1f * i, then: "shake_");
    }

    /// <summary>A click on the head makes the whole train hop.</summary>
    public void OnClick()
    {
        if (_roll != null) return;
        for (var i = 0; i < Carriages.Count; i++) _carriages[i].Alive()?.React("click_", 0.1f * i, then: "still_");
    }
}
