/*
 * Shows the server's time and the player's, and lets the player's be moved. The server is asked
 * for both once at the start; after that each update counts on from the last reply by the device's
 * real time. A new time is sent as a shift against the server's time, and the reply is read like
 * the first one. Both times are static, so a reply is kept even when its panel has gone.
 */
using System.Globalization;
using WqKit;

namespace Brisklume;

// The clock of the game server, and the player's own, which can be set there.
public sealed partial class CheatPanel
{
    /// <summary>
    /// Minus 8 hours, all year round. It is added for showing and taken off again in SetTime, so
    /// both must use the same value.
    /// </summary>
    const int TIME_ZONE_OFFSET_AMARICAN_UTC_IN_SECONDS = -28800;
    const string TimeFormat = "yyyy'/'MM'/'dd HH':'mm':'ss";

    public Text timeText, userTimeHint;
    public InputField userTimeText;
    public Button userTimeSetButton, userTimeResetButton;

    /// <summary>A time that the server has told, in UTC seconds, and when.</summary>
    readonly record struct ToldTime(long Seconds, double At)
    {
        /// <summary>
        /// A failed request leaves the default with 0 seconds, which counts as unknown.
        /// </summary>
        public bool IsKnown => Seconds > 0;
        /// <summary>
        /// With 1000 told at 5.0, a real time of 7.9 gives 1002; the fraction is dropped.
        /// </summary>
        public long Now => Seconds + (long)(Clock.RealTime - At);
    }

    static ToldTime _serverTime, _userTime;
    bool _isEditingTime;

    void StartTime()
    {
        userTimeText.Ended += text =>
        {
            // The hint stands still during editing, so equal text means nothing was changed.
            // Emptying the field lets the running hint show again.
            if (_userTime.IsKnown && text == userTimeHint.Content) userTimeText.Set("");
        };
        userTimeSetButton.Clicked += SetTime;
        userTimeResetButton.Clicked += () =>
        {
            if (_userTime.IsKnown) GameServerHelper.Instance!.ResetUserTime(OnTimeMoved);
        };
        (timeText.Content, userTimeHint.Content) = ("Time:-1", "-1");
        var server = GameServerHelper.Instance!;
        server.GetRealTime(request =>
        {
            // Stored before the panel is asked for, as only the text needs a live one.
            _serverTime = Read(request);
            if (this.Alive() != null && !_serverTime.IsKnown) timeText.Content = $"Time:{request.Error ?? request.Text}";
        });
        server.GetUserTime(OnUserTime);
    }

    void OnUserTime(WebRequest request)
    {
        _userTime = Read(request);
        if (this.Alive() == null) return;
        userTimeText.Set("");
        if (!_userTime.IsKnown) userTimeHint.Content = request.Error ?? request.Text;
    }

    /// <summary>On the map it is seen at once: which events are on is asked when the player comes home.</summary>
    void OnTimeMoved(WebRequest request)
    {
        OnUserTime(request);
        if (_userTime.IsKnown && Game.isMapScene) Game.GotoMapScene();
    }

    static ToldTime Read(WebRequest request) =>
        request.Succeeded && long.TryParse(request.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var seconds) ? new(seconds, Clock.RealTime) : default;

    public static string GetTimeStringAmarican(long seconds) =>
        DateTime.UnixEpoch.AddSeconds(seconds + TIME_ZONE_OFFSET_AMARICAN_UTC_IN_SECONDS).ToString(TimeFormat, CultureInfo.InvariantCulture);

    protected override void OnUpdate()
    {
        if (_serverTime.IsKnown) timeText.Content = "Time:" + GetTimeStringAmarican(_serverTime.Now);
        if (!_userTime.IsKnown) return;
        // Whoever edits it begins with the time that was shown.
        if (userTimeText.Editing && !_isEditingTime && userTimeText.Value == "") userTimeText.Set(userTimeHint.Content);
        else if (!userTimeText.Editing) userTimeHint.Content = GetTimeStringAmarican(_userTime.Now);
        // Set last, so the check above sees the state of the previous update and fills the field
        // only as editing begins, not whenever it is emptied.
        _isEditingTime = userTimeText.Editing;
    }

    void SetTime()
    {
        if (!_userTime.IsKnown || !_serverTime.IsKnown) return;
        if (!DateTime.TryParse(userTimeText.Value, CultureInfo.InvariantCulture, out var wanted))
        {
            WqDebug.LogWarning(userTimeText.Value + " Is not valid time data");
            userTimeText.Set("");
            return;
        }
        // Written 1970/01/02 00:00:00 is 86400 + 28800 = 115200 in UTC; with the server at 111600
        // the shift is 3600. It is measured from the server's time, so repeated shifts don't add
        // up.
        var shift = (long)(wanted - DateTime.UnixEpoch).TotalSeconds - TIME_ZONE_OFFSET_AMARICAN_UTC_IN_SECONDS - _serverTime.Now;
        WqDebug.Log($"The player's time is shifted by {shift} s");
        GameServerHelper.Instance!.SetUserTimeOffset(shift, OnTimeMoved);
    }
}
