using System.Collections;

namespace Brisklume;

/// <summary>
/// Everybody in the balloon race, the highest first, and beside the list their balloons. The player's row never leaves the sight: where his place is
/// scrolled away, it waits at the edge. When he has risen he climbs past the others.
/// </summary>
public sealed class BalloonActivityRankUI : Component
{
    const float LeastTime = 0.7f, TimeOfPlace = 0.22f, MostTime = 2.2f;

    public ScrollView scroll;

    /// <summary>The pattern of all rows, and that of the player, which lies above the list.</summary>
    public BalloonActivityRankUIItem rankItemBase, selfRankItem;
    public float itemHeight = 92;

    /// <summary>The player's balloon and those of the best others, and how high the lowest and the highest fly.</summary>
    public SceneObject balloon;
    public SceneObject[] otherBalloons = [];
    public Vector2 heights;

    readonly List<BalloonActivityRankUIItem> _rivals = [];
    BalloonActivityUserModel.RankListItemData _self;

    /// <summary>The player's place in the list; between two of them while he climbs.</summary>
    float _place;

    bool _followsPlayer;

    /// <param name="lastIndex">Where the player has seen himself last.</param>
    /// <param name="isOver">The winners are to be seen.</param>
    public void Show(List<BalloonActivityUserModel.RankListItemData> all, int lastIndex, bool isOver)
    {
        _followsPlayer = !isOver;
        foreach (var row in _rivals) row.Object.Destroy();
        _rivals.Clear();
        var highest = Math.Max(all[0].bombCount, 1);
        foreach (var entry in all)
        {
            if (entry.rival == null) _self = entry;
            else
            {
                if (_rivals.Count < otherBalloons.Length) Fly(otherBalloons[_rivals.Count], entry.bombCount);
                var row = rankItemBase.Object.Clone(rankItemBase.Object.Parent).Get<BalloonActivityRankUIItem>()!;
                row.Object.SetActive(true);
                row.SetData(entry);
                _rivals.Add(row);
            }
        }
        rankItemBase.Object.SetActive(false);
        selfRankItem.SetData(_self);
        Fly(balloon, _self.bombCount);
        scroll.Content!.Rect!.Height = all.Count * itemHeight;
        // Who has sunk has nothing to watch.
        _place = Math.Clamp(lastIndex, _self.index, all.Count - 1);
        if (_place > _self.index) selfRankItem.SetRank((int)_place + 1);
        Follow();

        void Fly(SceneObject who, int bombs) => who.Rect!.At = who.Rect.At with { Y = float.Lerp(heights.X, heights.Y, (float)bombs / highest) };
    }

    /// <summary>To where he is now: his rank and his place in the list.</summary>
    public (int Rank, int Index) Climb()
    {
        if (_place > _self.index) StartRoutine(ClimbPast());
        return (_self.rank, _self.index);
    }

    IEnumerator ClimbPast()
    {
        scroll.Enabled = false;
        var (from, time) = (_place, Math.Clamp((_place - _self.index) * TimeOfPlace, LeastTime, MostTime));
        for (var passed = 0f; passed < time; passed += Clock.Delta)
        {
            var before = (int)_place;
            _place = float.Lerp(from, _self.index, float.Sqrt(1 - float.Pow(passed / time - 1, 2)));
            if ((int)_place < before) selfRankItem.SetRank((int)_place + 1);
            Follow();
            yield return null;
        }
        _place = _self.index;
        selfRankItem.SetRank(_self.rank);
        Follow();
        scroll.Enabled = true;
        SoundManager.RewardSettles();
    }

    float ViewHeight => scroll.Content!.Parent!.Rect!.Height;

    /// <summary>Scrolls so that his place is in the middle.</summary>
    void Follow()
    {
        var content = scroll.Content!.Rect!;
        content.At = content.At with { Y = _followsPlayer ? Math.Clamp((_place + 0.5f) * itemHeight - ViewHeight / 2, 0, Math.Max(content.Height - ViewHeight, 0)) : 0 };
        // A rival makes room while the player passes him.
        for (var i = 0; i < _rivals.Count; i++) Put(_rivals[i], i + Math.Clamp(i + 1 - _place, 0, 1), 0);
    }

    void Put(BalloonActivityRankUIItem row, float place, float scrolled) => row.Object.Rect!.At = new(0, scrolled - (place + 0.5f) * itemHeight);

    protected override void OnLateUpdate()
    {
        var scrolled = scroll.Content!.Rect!.At.Y;
        Put(selfRankItem, Math.Clamp(_place, scrolled / itemHeight, Math.Max((scrolled + ViewHeight) / itemHeight - 1, 0)), scrolled);
    }
}
