/*
 * Lets a fish merge with another special piece for a fixed time and only then runs the base
 * command, which sends the fish off.
 */
using WqKit;

namespace Brisklume;

/// <summary>Another special piece melts into a fish: then more of them fly, or they go off like the other one.</summary>
public sealed class ElimFishOtherCmd : ElimFishCmd
{
    const int MoreFish = 5;

    readonly ElementModel _otherElem;
    float _timeCount;
    bool _isCombineDone;

    public ElimFishOtherCmd(ElementModel fish, ElementModel other, IReadOnlyList<TargetFinder> finders) : base(fish, finders)
    {
        _otherElem = other;
        // Another fish raises the number to five; a striped or square bomb keeps it at two but
        // gives them its blast.
        if (other.isFish) _fishNum = MoreFish;
        else if (other.isStripedBomb || other.isSquareBomb) _fishBombType = (BombType)other.subType;
    }

    public override void Start()
    {
        ViewOf(_otherElem)?.Object.RunAction(new WqScaleTo(GameConfig.COMPLEX_COMBIN_TIME, 0));
        Effects?.ShowCommonCombination(new(_element.col, _element.row, 0));
    }

    public override void Update(float deltaTime)
    {
        if (!_isCombineDone)
        {
            // The frame that completes the wait falls through to base.Update, so the fish depart
            // in that same frame.
            if ((_timeCount += deltaTime) < GameConfig.COMPLEX_COMBIN_TIME) return;
            _isCombineDone = true;
            base.Start();
            _engine.SetCellRecvDelayTime(_otherElem.range, Engine.RecvDelay);
            RemoveView(_otherElem);
        }
        base.Update(deltaTime);
    }
}
