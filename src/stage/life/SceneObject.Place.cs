using System.Numerics;
using System.Runtime.CompilerServices;

namespace Stage;

/// <summary>Where an object is. World values are worked out when asked for, after something in the chain has moved.</summary>
public sealed partial class SceneObject
{
    Vector3 _position;
    Quaternion _rotation = Quaternion.Identity;
    Vector3 _scale = Vector3.One;
    Matrix4x4 _world = Matrix4x4.Identity;
    bool _moved = true;

    /// <summary>The rectangle of an object on a canvas; it then decides on x and y of the local position.</summary>
    public UIRect? Rect { get; private set; }

    /// <summary>Gives the object a rectangle around where it is. New objects below one that has a rectangle get theirs by themselves.</summary>
    public UIRect AddRect()
    {
        if (Rect != null) return Rect;
        Rect = new UIRect(this);
        Rect.HangWhereItIs();
        if (Collides) TellColliders();
        return Rect;
    }

    public Vector3 LocalPosition
    {
        get => _position;
        set
        {
            if (_position == value) return;
            Rect?.Moved(new Vector2(value.X - _position.X, value.Y - _position.Y));
            _position = value;
            MarkMoved();
        }
    }

    /// <summary>Sets the place that the layout worked out.</summary>
    internal void Place(Vector2 at)
    {
        if (_position.X == at.X && _position.Y == at.Y) return;
        _position = new Vector3(at, _position.Z);
        MarkMoved();
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            _rotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value) return;
            _scale = value;
            MarkMoved();
        }
    }

    /// <summary>Rotation in degrees: about z first, then x, then y. Reads as 0 to 360.</summary>
    public Vector3 LocalAngles
    {
        get => Rotations.ToAngles(_rotation);
        set => LocalRotation = Rotations.FromAngles(value);
    }

    public Vector3 Angles
    {
        get => Rotations.ToAngles(Rotation);
        set => Rotation = Rotations.FromAngles(value);
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    /// <summary>The turns of the chain, each mirrored by what above it is. Parents that stretch an angle leave it as it is.</summary>
    public Quaternion Rotation
    {
        get
        {
            var rotation = _rotation;
            for (var o = Parent; o is not null; o = o.Parent) rotation = o._rotation * Mirrored(rotation, o._scale);
            return rotation;
        }
        set => LocalRotation = Parent is null ? value : Parent.ToLocal(value);
    }

    Quaternion ToLocal(Quaternion world) =>
        Mirrored(Quaternion.Inverse(_rotation) * (Parent is null ? world : Parent.ToLocal(world)), _scale);

    /// <summary>A turn, seen in a mirror: where an odd number of the other two axes is turned over, it goes the other way round.</summary>
    static Quaternion Mirrored(Quaternion turn, Vector3 scale)
    {
        if (scale is { X: >= 0, Y: >= 0, Z: >= 0 }) return turn;
        var (x, y, z) = (scale.X < 0, scale.Y < 0, scale.Z < 0);
        return new(y != z ? -turn.X : turn.X, x != z ? -turn.Y : turn.Y, x != y ? -turn.Z : turn.Z, turn.W);
    }

    /// <summary>How long one unit along each own axis is in the world; below 0 where it is mirrored.</summary>
    public Vector3 WorldScale
    {
        get => _scale * ScaleAbove;
        set
        {
            var above = ScaleAbove;
            LocalScale = new(above.X == 0 ? 0 : value.X / above.X, above.Y == 0 ? 0 : value.Y / above.Y, above.Z == 0 ? 0 : value.Z / above.Z);
        }
    }

    /// <summary>What the parents make of the own axes, turned as these are.</summary>
    Vector3 ScaleAbove
    {
        get
        {
            if (Parent is null) return Vector3.One;
            var above = Parent.WorldScale;
            if (_rotation is { X: 0, Y: 0, Z: 0 } || above.X == above.Y && above.Y == above.Z) return above;
            return new(Along(Vector3.UnitX, above.X), Along(Vector3.UnitY, above.Y), Along(Vector3.UnitZ, above.Z));
        }
    }

    float Along(Vector3 axis, float sign) =>
        MathF.CopySign(Vector3.TransformNormal(Vector3.Transform(axis, _rotation), Parent!.World).Length(), sign);

    /// <summary>From the object's space to the world's.</summary>
    public ref readonly Matrix4x4 World
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get
        {
            if (_moved) WorkOutWorld();
            return ref _world;
        }
    }

    void WorkOutWorld()
    {
        if (_rotation is { X: 0, Y: 0, Z: 0 })
        {
            _world.X = new(_scale.X, 0, 0, 0);
            _world.Y = new(0, _scale.Y, 0, 0);
            _world.Z = new(0, 0, _scale.Z, 0);
        }
        else
        {
            _world = Matrix4x4.CreateFromQuaternion(_rotation);
            _world.X *= _scale.X;
            _world.Y *= _scale.Y;
            _world.Z *= _scale.Z;
        }
        _world.W = new(_position, 1);
        if (Parent is not null) _world *= Parent.World;
        _moved = false;
    }

    void MarkMoved()
    {
        if (_moved) return;
        _moved = true;
        if (Collides) TellColliders();
        foreach (var child in _children) child.MarkMoved();
    }

    /// <summary>Whether it has ever had a collider.</summary>
    internal bool Collides;

    /// <summary>Its place or the size of its rectangle has changed.</summary>
    internal void TellColliders()
    {
        foreach (var component in _components)
            if (component is Collider collider) Colliders.Moved(collider);
    }

    /// <summary>A point of this object's space, seen in the world's.</summary>
    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    /// <summary>A point of the world, seen in this object's space. An axis with scale 0 answers 0.</summary>
    public Vector3 ToLocal(Vector3 world)
    {
        var p = Parent is null ? world : Parent.ToLocal(world);
        p = Vector3.Transform(p - _position, Quaternion.Inverse(_rotation));
        return new(_scale.X == 0 ? 0 : p.X / _scale.X, _scale.Y == 0 ? 0 : p.Y / _scale.Y, _scale.Z == 0 ? 0 : p.Z / _scale.Z);
    }

    void CopyPlace(SceneObject from)
    {
        _position = from._position;
        _rotation = from._rotation;
        _scale = from._scale;
        if (from.Rect != null) (Rect = new UIRect(this)).CopyFrom(from.Rect);
    }
}

/// <summary>Between angles in degrees and quaternions, by the one convention of the stage.</summary>
public static class Rotations
{
    const float ToRadians = MathF.PI / 180;

    /// <summary>Turns about z, then x, then y.</summary>
    public static Quaternion FromAngles(Vector3 degrees) => degrees is { X: 0, Y: 0 } ? AboutZ(degrees.Z) :
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Quaternion AboutZ(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * ToRadians);

    /// <summary>Turns the z axis, along which things look, into this direction; their upper side stays up.</summary>
    public static Quaternion Towards(Vector3 way) =>
        Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()), 0);

    public static Vector3 ToAngles(Quaternion q)
    {
        var sinX = 2 * (q.W * q.X - q.Y * q.Z);
        float x, y, z;
        if (MathF.Abs(sinX) > 0.99999f)
        {
            x = MathF.CopySign(MathF.PI / 2, sinX);
            y = 2 * MathF.Atan2(q.Y, q.W);
            z = 0;
        }
        else
        {
            x = MathF.Asin(sinX);
            y = MathF.Atan2(2 * (q.W * q.Y + q.Z * q.X), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new(Positive(x), Positive(y), Positive(z));
    }

    static float Positive(float radians)
    {
        var degrees = radians / ToRadians;
        return degrees < -0.0001f ? degrees + 360 : MathF.Max(degrees, 0);
    }
}
