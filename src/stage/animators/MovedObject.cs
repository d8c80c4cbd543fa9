/*
 * Puts the difference between two poses onto a real object. Show compares the new pose with Shown
 * part by part and writes only what differs. Turn, scale, tint, picture and activity are first
 * recorded as they leave rest, then set from that record, so nothing adds up over frames.
 */
using System.Numerics;

namespace Stage;

/// <summary>An object that an <see cref="Animator"/> moves. It touches only what is away from rest, and remembers how that was before.</summary>
sealed class MovedObject(SceneObject o)
{
    public SceneObject Object => o;

    /// <summary>Where it is to go, where it is, and where it was when the present state began to take over.</summary>
    public ObjectPose Aim = ObjectPose.Rest, Shown = ObjectPose.Rest, Before = ObjectPose.Rest;

    Quaternion _rotation;
    Vector3 _scale;
    Color _color;
    float _alpha;
    bool _active;
    Picture? _picture;

    public void Show(in ObjectPose pose)
    {
        if (pose == Shown || o.Destroyed) return;
        if (pose.Way != Shown.Way)
        {
            // Only the difference is added, so a move made by other code survives: Way.X from 10
            // to 25 adds 15.
            var pixel = o.Rect != null ? 1 : 1 / Picture.PixelsPerUnit;
            o.LocalPosition += new Vector3((pose.Way - Shown.Way) * pixel, 0);
        }
        if (pose.Turn != Shown.Turn)
        {
            if (Shown.Turn == 0) _rotation = o.LocalRotation;
            o.LocalRotation = pose.Turn == 0 ? _rotation : _rotation * Rotations.AboutZ(pose.Turn);
        }
        if (pose.Scale != Shown.Scale)
        {
            if (Shown.Scale == Vector2.One) _scale = o.LocalScale;
            o.LocalScale = _scale * new Vector3(pose.Scale, 1);
        }
        if (pose.Tint != Shown.Tint) Tint(pose.Tint);
        if (!ReferenceEquals(pose.Picture, Shown.Picture)) ShowPicture(pose.Picture);
        // Shown must be current before SetActive: switching off may disable the animator, whose
        // OnDisable calls Show again with Rest.
        var active = pose.Active;
        (var wasActive, Shown) = (Shown.Active, pose);
        if (active == wasActive) return;
        // Null leaves the object's activity alone, so the first true or false records it, and a
        // later null restores it.
        if (wasActive == null) _active = o.ActiveSelf;
        o.SetActive(active ?? _active);
    }

    void Tint(Color tint)
    {
        var (drawable, group) = (o.Get<Drawable>(), o.Get<Group>());
        if (Shown.Tint == Color.White) (_color, _alpha) = (drawable?.Color ?? Color.White, group?.Alpha ?? 1);
        if (group != null)
        {
            // The group takes the alpha, 0.8 * 0.5 = 0.4, and the drawable only the colour, or it
            // would fade twice.
            group.Alpha = _alpha * tint.A;
            tint = tint.WithAlpha(1);
        }
        if (drawable != null) drawable.Color = _color * tint;
    }

    void ShowPicture(Picture? picture)
    {
        var (image, sprite) = (o.Get<Image>(), o.Get<Sprite>());
        if (Shown.Picture == null) _picture = image != null ? image.Picture : sprite?.Picture;
        if (image != null) image.Picture = picture ?? _picture;
        else if (sprite != null) sprite.Picture = picture ?? _picture;
    }
}
