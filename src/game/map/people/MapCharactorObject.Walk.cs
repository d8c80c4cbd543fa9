namespace Brisklume;

/// <summary>How he gets about, and from which side he is seen.</summary>
public sealed partial class MapCharactorObject
{
    /// <summary>Seconds of a turn, and of sitting down or getting up.</summary>
    public const float TurnTime = 0.16f;
    const float SlideTime = 0.3f;

    /// <summary>How long his legs are, in units of the picture. So steps are as long as the way that they lead.</summary>
    float _legs;

    CharactorMoveAnimConfigItem? _currCharactorMoveAnimConfigItem;
    float _speed, _moveAnimatorSpeed = 1;

    bool _isBack, _isRight, _nextBack, _nextRight;
    float _turnLeft, _slideLeft;
    Vector3 _slideFrom, _slideTo;

    /// <summary>He sits up on something, or is where nobody can walk to.</summary>
    bool _isSeated, _isAloft;

    /// <summary>Beside the place of the thing, because somebody else is there.</summary>
    Vector3 _beside;

    public bool IsMovingStatus => _moveTarget != null;
    bool IsTurning => _turnLeft > 0 || _slideLeft > 0;

    CharactorMoveAnimConfigItem? CurrCharactorMoveAnimConfigItem => _currCharactorMoveAnimConfigItem ??=
        Owner is { } user ? CharactorMoveAnimConfig.Current.GetAnimItem(id, CharactorConfig.Current.GetItem(id)?.GetWalkAnim(user) ?? "") : null;

    // ---- from place to place

    /// <summary>Goes to a thing, or stops where he is. Whatever he had begun ends as interrupted.</summary>
    /// <param name="place">From the thing's own place to his. Without it he finds room by himself.</param>
    public void MoveTo(MapSpot? spot, OnActionFinish? then, Vector3? place = null)
    {
        if (IsMovingStatus) MoveFinish(true);
        if (spot == null)
        {
            _agent.Stop();
            return;
        }
        _onMoveFinish = then;
        _beside = place ?? MapManager.Current!.FindRoomAt(spot, this);
        _moveTarget = new(spot.Place + _beside, spot.look, spot);
    }

    void MoveFinish(bool interrupted)
    {
        var then = _onMoveFinish;
        (_moveTarget, _onMoveFinish, _currCharactorMoveAnimConfigItem) = (null, null, null);
        (_isGoing, _leap) = (false, 0);
        _agent.Stop();
        then?.Invoke(this, interrupted);
    }

    /// <summary>Walks, or runs if it has to be fast. At least as fast as he always walks.</summary>
    public void SetSpeed(float value)
    {
        if (CurrCharactorMoveAnimConfigItem is not { } moves) return;
        value = MathF.Max(value, moves.walkSpeed);
        var runs = moves.runSpeed >= moves.walkSpeed && value >= moves.runSpeed;
        // In one round both legs swing once to and fro.
        const float swing = 0.42f, atMost = 2.4f;
        _moveAnimatorSpeed = MathF.Min(value / (_legs * 4 * swing * (runs ? 1.7f : 1)), atMost);
        _agent.Speed = _speed = value;
        PlayAnim(runs ? moves.runAnim : moves.walkAnim, 0);
    }

    void StepWalk()
    {
        if (_moveTarget is not { } target)
        {
            if (IsMove(_base)) PlayAnim(StandAction, 0);
            return;
        }
        // Whatever he is about he ends first.
        if (_action != "" || _slideLeft > 0) return;
        if (_leap > 0)
        {
            _isGoing = spine.Color.A > 0;
            if (_isGoing) return;
            LeapAhead(_leap);
            _leap = 0;
        }
        if (_base == SitAction) PlayAnim(StandUpAction, 0);
        else if (target.Spot!.IsReached && !_isAloft)
        {
            if (!IsMove(_base))
            {
                Spot = null;
                SetSpeed(0);
                _agent.WalkTo(target.Position);
            }
            else if (_agent.IsWalking) Face(_agent.Velocity, turns: false);
            else Arrive(target);
        }
        else if (spine.Color.A > 0) _isGoing = true;
        else if (target.Spot.IsReached)
        {
            // He comes down, and out of the house. For a scene he is nearly there by then.
            Appear(MapManager.Current!.Doorstep, MapSpace.ToWorld(new(1, 1, 0)), null);
            if (_currCutscene.Alive() != null) ArriveAt(target.Spot, 1, _beside);
        }
        else
        {
            Appear(target.Position, target.Look, target.Spot);
            Arrive(target);
        }
    }

    void Arrive(MoveTarget target)
    {
        Spot = target.Spot;
        if (!_isAloft) Object.Position = target.Position;
        Face(target.Look, turns: true);
        if (IsMove(_base)) PlayAnim(StandAction, 0);
        MoveFinish(false);
    }

    /// <summary>Is there at once, as if he had been there all the time.</summary>
    public void PutAt(MapSpot spot, Vector3? place = null)
    {
        MoveTo(null, null);
        _beside = place ?? MapManager.Current!.FindRoomAt(spot, this);
        Appear(spot.Place + _beside, spot.look, spot);
    }

    void Appear(Vector3 place, Vector3 look, MapSpot? spot)
    {
        _agent.Stop();
        (Spot, _isSeated, _isAloft, _slideLeft, _turnLeft, _isGoing) = (spot, false, spot is { IsReached: false }, 0, 0, false);
        _agent.Enabled = !_isAloft;
        Object.Position = place;
        Face(look, turns: false);
        spine.Object.LocalPosition = _aside = default;
        spine.Color = Color.Clear;
    }

    /// <summary>
    /// Gets to a thing within this time. If that is too far, he begins the way nearer to it, and if he can, at the edge of the picture. But whoever is in the
    /// picture runs all of it, as long as that isn't too long, or leaves before he comes in.
    /// </summary>
    public void ArriveAt(MapSpot spot, float seconds, Vector3? place = null)
    {
        const float hurry = 1.6f, longest = 2.5f, shortest = 0.6f;
        var isSeen = IsSeen;
        StandStill();
        // He may have to get up first.
        seconds = MathF.Max(seconds - _slideLeft, shortest);
        if (CurrCharactorMoveAnimConfigItem is not { } moves || !spot.IsReached && !isSeen)
        {
            PutAt(spot, place);
            return;
        }
        if (_isAloft && spot.IsReached && !isSeen) Appear(MapManager.Current!.Doorstep, MapSpace.ToWorld(new(1, 1, 0)), null);
        MoveTo(spot, null, place);
        // Where no way leads he goes, and comes.
        if (_isAloft || !spot.IsReached) return;
        _agent.WalkTo(_moveTarget!.Position);
        var (way, atMost) = (_agent.RemainingDistance, moves.runSpeed * seconds);
        var isNew = !isSeen && spine.Color.A == 0;
        if (isNew || way > atMost && !(isSeen && way < moves.runSpeed * longest))
        {
            // He has got up where nobody saw it.
            _slideLeft = 0;
            spine.Object.LocalPosition = default;
            if (isSeen) _leap = MathF.Max(atMost - moves.runSpeed * SlideTime, moves.runSpeed * shortest);
            else
            {
                LeapAhead(atMost);
                spine.Color = Color.Clear;
                ComeIn(atMost);
                way = _agent.RemainingDistance;
            }
        }
        Spot = null;
        SetSpeed(way > moves.walkSpeed * hurry * seconds ? moves.runSpeed : way / seconds);
    }

    /// <summary>How much of his way is left when he is seen again. He leaves first.</summary>
    float _leap;

    /// <summary>Nobody appears in the middle of the picture who has time enough to walk in.</summary>
    void ComeIn(float longest)
    {
        var (map, to) = (MapManager.Current!, _moveTarget!.Position);
        if (map.mapCamera?.WillSee(Object.Position) != true || map.FindWayIn(to, longest) is not { } edge) return;
        Object.Position = edge;
        _agent.WalkTo(to);
    }

    void LeapAhead(float left)
    {
        _agent.LeapAhead(left);
        _aside = default;
    }

    /// <summary>He is in the picture.</summary>
    public bool IsSeen => Object.ActiveSelf && spine.Color.A > 0 && MapManager.Current?.mapCamera?.Sees(Object.Position) == true;

    /// <summary>Whoever walks behind somebody, as when both leave a scene, lets him go ahead until neither hides the other. A scene has less time for that.</summary>
    void KeepBehind()
    {
        const float slowest = 0.35f, slowestInScene = 0.6f;
        if (!_agent.IsWalking || spine.Current() is not { } steps) return;
        var pace = Math.Clamp(MapManager.Current!.RoomBehind(this, _agent.Velocity), _currCutscene.Alive() != null ? slowestInScene : slowest, 1);
        _agent.Speed = _speed * pace;
        steps.TimeScale = _moveAnimatorSpeed * pace;
    }

    /// <summary>He walks about the same way.</summary>
    public bool GoesAlong(Vector3 way) => Vector3.Dot(_agent.Velocity, way) > 0.7f * _agent.Velocity.Length() * way.Length();

    /// <summary>Who meets somebody on his way passes him on one side, as both do, but never through what stands there.</summary>
    void GiveWay()
    {
        const float width = 0.42f, perSecond = 1.1f;
        var (way, to, step) = (_agent.Velocity, Vector3.Zero, perSecond * Clock.Delta);
        if (way != default && MapManager.Current!.MeetsSomebody(this, way))
        {
            var side = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY)) * width;
            // The ground ends an elbow before things, so half of it is always free.
            var middle = Object.Position + side / 2;
            to = Ground.Current?.IsFree(new(middle.X, middle.Z)) == false ? side / 2 : side;
        }
        var left = Vector3.Distance(_aside, to);
        _aside = left <= step ? to : Vector3.Lerp(_aside, to, step / left);
        if (_slideLeft <= 0 && !_isSeated) spine.Object.LocalPosition = Object.ToLocal(Object.Position + _aside) with { Z = 0 };
    }

    /// <summary>Whether he is in the way of who walks there: not far off, and not yet passed.</summary>
    public bool IsInTheWay(Vector3 from, Vector3 way)
    {
        const float near = 1.8f;
        var between = Object.Position - from;
        return !_isHidden && !_isSeated && between.Length() < near && Vector3.Dot(between, way) > -0.5f * way.Length();
    }

    /// <summary>From his way to where he is seen.</summary>
    Vector3 _aside;

    /// <summary>Who is out of the way of a scene takes no room.</summary>
    public bool IsHere => !_isHidden && Object.ActiveSelf;

    /// <summary>Where he stands, or will.</summary>
    public Vector3 Goal => _moveTarget?.Position ?? Object.Position;

    public bool SitsAt(MapSpot spot) => _isSeated && Spot == spot;

    public bool IsAt(MapSpot spot) => !_isHidden && (_moveTarget?.Spot ?? Spot) == spot;

    // ---- how he is seen

    /// <summary>Looks along the floor. There are four ways: from the front and behind, to the left and right.</summary>
    void Face(Vector3 world, bool turns)
    {
        const float clear = 0.2f;
        var way = MapSpace.ToFloor(world);
        var (across, down) = (way.X - way.Y, way.X + way.Y);
        var length = way.Length() * clear;
        if (length == 0) return;
        // Between two ways he keeps the one that he has.
        if (MathF.Abs(across) > length) _nextRight = across > 0;
        if (MathF.Abs(down) > length) _nextBack = down < 0;
        if (_turnLeft > 0 || (_nextRight, _nextBack) == (_isRight, _isBack)) return;
        if (turns) _turnLeft = TurnTime;
        else TurnRound();
    }

    public void FacePlayer()
    {
        _nextBack = false;
        if (_isBack && _turnLeft == 0) _turnLeft = TurnTime;
    }

    void TurnRound()
    {
        (_isRight, _isBack) = (_nextRight, _nextBack);
        Show();
    }

    void StepTurn()
    {
        if (_turnLeft > 0)
        {
            var before = _turnLeft;
            _turnLeft = MathF.Max(0, _turnLeft - Clock.Delta);
            if (before > TurnTime / 2 && _turnLeft <= TurnTime / 2 || _turnLeft == 0 && (_nextRight, _nextBack) != (_isRight, _isBack)) TurnRound();
            spine.Object.LocalScale = new(1 - 0.35f * MathF.Sin(_turnLeft / TurnTime * MathF.PI), 1, 1);
        }
        if (_slideLeft <= 0) return;
        _slideLeft = MathF.Max(0, _slideLeft - Clock.Delta);
        Slide(1 - _slideLeft / SlideTime);
    }

    /// <summary>Nobody comes or goes from one moment to the next.</summary>
    protected override void OnUpdate()
    {
        var (alpha, fades) = (spine.Color.A, _isHidden || _isGoing);
        if (alpha == (fades ? 0 : 1))
        {
            if (!_isHidden) return;
            Object.SetActive(false);
            if (!_leaves) return;
            MapManager.Current.Alive()?.Forget(this);
            Object.Destroy();
            return;
        }
        spine.Color = Color.White.WithAlpha(Math.Clamp(alpha + (fades ? -1 : 1) * Clock.Delta / SlideTime, 0, 1));
    }

    bool _isHidden, _leaves;

    /// <summary>He goes where no way leads, and not before the player's eyes.</summary>
    bool _isGoing;

    /// <summary>Goes home, where nobody sees it.</summary>
    public void Leave()
    {
        _isHidden = _leaves = true;
        // Whom a scene hides already goes in his next step.
        Object.SetActive(true);
    }

    /// <summary>A motion above all others: how he carries something about.</summary>
    public string Carries
    {
        get;
        set
        {
            field = value;
            if (value == "") spine.Play(FreeAction, track: 2);
            else Show();
        }
    } = "";

    /// <summary>The right drawing with what goes on. Seen from another side he goes on in the same moment.</summary>
    void Show()
    {
        var view = _action == SleepAction && sleep != null ? sleep : _base == SitAction && sit != null ? sit : _isBack ? back : front;
        var (time, actionTime) = (0f, 0f);
        if (spine.Data != view)
        {
            (time, actionTime) = (spine.Current()?.Time ?? 0, spine.Current(1)?.Time ?? 0);
            spine.Data = view;
        }
        // What floats over a sleeper is to be read.
        spine.FlipX = _isRight && _action != SleepAction;
        Play(_base == SitAction && Spot is { lies: true } && spine.Has(LieAction) ? LieAction : _base, 0, time);
        if (_action != "") Play(_action, 1, actionTime);
        if (Carries != "") Play(Carries, 2, 0);
        if (spine.Current() is { } playing) playing.TimeScale = IsMove(_base) ? _moveAnimatorSpeed : 1;

        void Play(string name, int track, float from)
        {
            if (spine.Current(track)?.Animation == name || spine.Play(name, loop: true, track) is not { } entry) return;
            if (from > 0) entry.Time = from;
        }
    }

    /// <summary>Who sits down at a seat gets onto it, and who gets up is beside it again.</summary>
    void Sits()
    {
        var sits = _base == SitAction && Spot is { isSeat: true };
        if (sits == _isSeated) return;
        _isSeated = sits;
        (_slideFrom, _slideTo) = (Object.Position, sits ? FindSeat() : Spot!.Place + _beside);
        _slideLeft = SlideTime;
        if (sits) Face(Spot!.faces, turns: false);
    }

    /// <summary>The first one has the best place, and others sit along the front, first where more of the seat is left.</summary>
    Vector3 FindSeat()
    {
        const float width = 0.7f;
        var spot = Spot!;
        var along = Vector3.Normalize(Vector3.Cross(spot.look, Vector3.UnitY));
        if (Vector3.Dot(spot.Object.Position - spot.seat, along) < 0) along = -along;
        for (var i = 0; i < 4; i++)
        {
            var seat = spot.seat + along * ((i + 1) / 2 * (i % 2 == 0 ? -1 : 1));
            if (!MapManager.Current!.Charactors.Values.Any(other => other != this && other._isSeated && other.Spot == spot && Vector3.Distance(other._slideTo, seat) < width)) return seat;
        }
        return spot.seat;
    }

    void Slide(float share)
    {
        var t = Ease.InOut(share);
        Object.Position = Vector3.Lerp(_slideFrom, _slideTo, t);
        // An animal sits on its drawing's feet, a person on what is above the legs.
        spine.Object.LocalPosition = new(0, sit != null ? 0 : -_legs * (_isSeated ? t : 1 - t), 0);
    }
}
