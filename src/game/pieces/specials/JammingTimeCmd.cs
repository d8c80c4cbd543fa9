/*
 * Counts down the delay, swaps the old piece for the new one if it still lies in its cell, and
 * ends on a later Update. The same _timeCount serves both waits, and _replaced tells them apart.
 */
namespace Brisklume;

/// <summary>After a while a piece turns into another before the player's eyes.</summary>
public sealed class JammingTimeCmd(ElementModel old, ElementModel born, float delay, JammingTimeCmd.Source source) : PieceCommand
{
    public enum Source { Undefined, PopcornBucket, JammingTime }

    const float PopcornTime = 0.45f;

    float _timeCount = MathF.Max(0, delay);
    bool _replaced;

    public override void Update(float deltaTime)
    {
        if (isDone || (_timeCount -= deltaTime) > 0) return;
        if (_replaced || !IsThere)
        {
            Done();
            return;
        }
        _replaced = true;
        // Only the popcorn needs a second wait. For other sources the time is already used up, so
        // the next Update calls Done.
        if (source == Source.PopcornBucket) _timeCount = PopcornTime;
        if (_grid.GetCellAt(old.position) is { } cell) Board?.ShakeCurtain(cell);
        var climber = born.type == ElementType.Climber;
        // Fetched before the replacement, after which the old piece may have no view to find.
        var oldView = ViewOf(old);
        // A climber keeps the old view on the board, because Show still plays its change animation
        // and removes it afterwards.
        _engine.ReplaceElement(old, born, destroyOldView: !climber);
        if (born.isBomb && source == Source.JammingTime) LevelController.current.Alive()?.levelLog.AddOneBombForEventC();
        if (ViewOf(born) is { } view) Show(view, oldView);
        if (!climber && source != Source.PopcornBucket) Effects?.ShowBombFormEffect(born.row, born.col);
    }

    /// <summary>It may have been hit or replaced in the meantime.</summary>
    bool IsThere => !old.isDead && _grid.GetCellAt(old.position)?.element == old;

    void Show(Element view, Element? oldView)
    {
        if (born.isBomb)
        {
            if (born.isColorBomb) SoundManager.CreateColorBomb();
            else SoundManager.CreateStripedBomb();
            view.ShowBombAnim();
            if (source == Source.JammingTime) Effects?.ShowCollectBombEffetForActivity(view);
        }
        if (born.type == ElementType.Climber)
        {
            view.ShowAnim("Balloon_generate");
            view.AddAnim("Balloon_still", true);
            oldView?.ShowAnim("change_balloon");
            oldView?.RemoveAfter(1);
        }
        if (source == Source.PopcornBucket) view.ShowAnim(born.isMarkedJelly ? "PopcornBucketReplace" : "arrived");
    }
}
