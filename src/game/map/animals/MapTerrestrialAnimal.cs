namespace Brisklume;

/// <summary>A spot on an animal's way.</summary>
[Authored]
public sealed class MapTerrestrialPoint
{
    /// <summary>In units of the floor.</summary>
    public Vector3 pos;

    /// <summary>It may stay here for a while.</summary>
    public bool canIdel;
}

/// <summary>A way from a hiding place, which is its first point, into the open.</summary>
[Authored]
public sealed class MapTerrestrialPath
{
    /// <summary>It is taken when the player looks at this place of the floor.</summary>
    public Vector3 cameraPos;

    public MapTerrestrialPoint[] points = [];
}

/// <summary>Comes out of its hiding place where the player looks, walks about, and goes back. When it is touched, it runs.</summary>
public sealed class MapTerrestrialAnimal : MapAnimal
{
    const int FirstIdleRate = 70;

    public MapTerrestrialPath[] pathes = [];

    /// <summary>A stretch takes the square of its length divided by this, in seconds. So stretches should be about as long as each other.</summary>
    public float moveSpeed = 1;

    public string[] skins = [], idelAnims = [];
    public string upMoveAnim = "", downMoveAnin = "";

    MapTerrestrialPath _currPath;
    Vector3 _from, _to;
    float _time, _length, _hideTimeLeft;
    bool _outMove, _quicklyMove, _moves;
    int _targetPointIndex, _idleRate = FirstIdleRate;

    static MapCamera? Eye => MapManager.Current.Alive()?.mapCamera;

    public override bool IsHide => _hideTimeLeft > 0;

    protected override void OnStart()
    {
        // It also comes home where nobody looks.
        spine.CloseAutoCheck();
        spine.Completed += entry => OnComplete(entry.Animation);
        PointerListener.Of(Object).Down += _ => OnPointerDown();
        Hide();
    }

    void Hide()
    {
        _hideTimeLeft = Rng.Range(1, 3);
        _moves = false;
        Object.SetActive(false);
    }

    /// <summary>Each frame, called by its area.</summary>
    public void Step()
    {
        if (IsHide)
        {
            _hideTimeLeft -= Clock.Delta;
            if (!IsHide) ComeOut();
        }
        else if (_moves)
        {
            _time += Clock.Delta * (_quicklyMove ? 2 : 1);
            Object.Position = Vector3.Lerp(_from, _to, _length > 0 ? MathF.Min(_time / _length, 1) : 1);
            UpdateOrder();
            if (_time >= _length) Arrive();
        }
    }

    void ComeOut()
    {
        if (NearestPath() is not { } path)
        {
            _hideTimeLeft = 1;
            return;
        }
        _currPath = path;
        Object.Position = MapSpace.ToWorld(path.points[0].pos);
        Object.SetActive(true);
        spine.Skin = skins[Rng.Range(0, skins.Length)];
        (_outMove, _quicklyMove, _targetPointIndex) = (true, false, 0);
        Move();
    }

    /// <summary>To where the camera looks.</summary>
    MapTerrestrialPath? NearestPath()
    {
        if (Eye is not { } eye) return null;
        var (seen, nearest, least) = (eye.camera.Object.LocalPosition, default(MapTerrestrialPath), float.MaxValue);
        foreach (var path in pathes)
        {
            var way = eye.WorldToCameraPoint(MapSpace.ToWorld(path.cameraPos)) - seen;
            var distance = way.X * way.X + way.Y * way.Y;
            if (path.points.Length > 1 && distance < least) (nearest, least) = (path, distance);
        }
        return nearest;
    }

    void Move()
    {
        if (_targetPointIndex == _currPath.points.Length - 1) _outMove = false;
        _targetPointIndex += _outMove ? 1 : -1;
        (_from, _to, _time) = (Object.Position, MapSpace.ToWorld(_currPath.points[_targetPointIndex].pos), 0);
        _length = Vector3.DistanceSquared(_from, _to) / moveSpeed;
        _moves = true;
        var way = Object.ToLocal(_to);
        spine.FlipX = way.X > 0;
        spine.TimeScale = _quicklyMove ? 2 : 1;
        spine.Show(way.Y > 0 ? upMoveAnim : downMoveAnin, loop: true);
    }

    void Arrive()
    {
        _moves = false;
        _idleRate = FirstIdleRate;
        if (_targetPointIndex == 0) Hide();
        else if (!_quicklyMove && _currPath.points[_targetPointIndex].canIdel) Decide();
        else Move();
    }

    /// <summary>Stays for a moment or goes on; the longer it has stayed, the sooner it goes.</summary>
    void Decide()
    {
        if (Rng.Range(0, 100) >= _idleRate)
        {
            Move();
            return;
        }
        _idleRate -= 10;
        spine.FlipX = Rng.Range(0, 100) < 50;
        spine.Show(idelAnims[Rng.Range(0, idelAnims.Length)], loop: true);
    }

    void OnComplete(string animation)
    {
        if (!_moves && !IsHide && Array.IndexOf(idelAnims, animation) >= 0) Decide();
    }

    /// <summary>It runs home: from where it stands at once, and on its way as soon as it has reached the next point.</summary>
    public void OnPointerDown()
    {
        if (IsHide) return;
        (_outMove, _quicklyMove) = (false, true);
        if (_moves) spine.TimeScale = 2;
        else Move();
    }
}
