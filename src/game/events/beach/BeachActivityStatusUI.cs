using System.Globalization;

namespace Brisklume;

/// <summary>The three castles: how far each is free, and what lies in it.</summary>
public sealed class BeachActivityStatusUI : ActivityBox
{
    /// <summary>One of them, and what is seen of it.</summary>
    [Authored]
    public sealed class Castle
    {
        public Image picture;
        public ProgressBar progress;
        public Text count;

        /// <summary>The treasure has been found.</summary>
        public SceneObject taken;
        public SystemAwardItemView[] awards = [];
    }

    public Castle[] castles = [];

    protected override ActivityType Type => ActivityType.Summer_Event_A;

    /// <summary>Small pictures of the castles: free, or with only their first piece out of the sand.</summary>
    public static string CastleIcon(int period, bool complete) =>
        $"Assets/Art/AbResources/VuzUI/SkinIcons/Castle{"ABC"[period]}_{(complete ? BeachActivityConfig.Current.GetLevels(period).Count + 1 : 1)}";

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        if (BeachActivityController.Current is not { } party) return;
        foreach (var (period, castle) in castles.Index())
        {
            var levels = BeachActivityConfig.Current.GetLevels(period).Count;
            var height = party.GetCastleHeight(period);
            castle.picture.Picture = Assets.Find<Picture>(CastleIcon(period, complete: height >= levels));
            castle.progress.MaxValue = levels;
            castle.progress.SetValueImmedia(height);
            castle.count.Content = string.Create(CultureInfo.InvariantCulture, $"{Math.Min(height, levels)} / {levels}");
            castle.taken.SetActive(height > levels);
            var awards = BeachActivityConfig.Current.GetAwards(period);
            foreach (var (i, view) in castle.awards.Index())
            {
                view.Object.SetActive(i < awards.Count);
                if (i < awards.Count) view.UpdateView(awards[i]);
            }
        }
    }

    protected override void Track(TrackPanelActionType action)
    {
        if (action == TrackPanelActionType.Show) Tracker.Track("beachPartyInfo", BeachActivityController.Current?.TreasuresFound, OpenedBy);
    }

    protected override void Hide() => PopupPanelManager.Current?.HideBeachActivityStatusUI(this);
}
