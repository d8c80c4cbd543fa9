/*
 * Builds the panel's buttons for live events, reminders, ads and the player's own prices. An event
 * press returns null when it went through, or a sentence that tells why not. It passes through a
 * guard that goes on only with the controller of a started event, and otherwise answers when the
 * event is next on. Where a press changes an event's model, it does so before it tells the
 * controller or the view, so that they work with the new numbers.
 */
using System.Globalization;
using WqKit;

namespace Brisklume;

// Live events, reminders, films and prices.
public sealed partial class CheatPanel
{
    static CheatLabel[] EventLabels =>
    [
        new("Refresh Map Ducks", CheatPages.Map, static _ => During<FindDucksActivityController>(ActivityType.DailyEvent_Ducks, static ducks =>
        {
            (ducks.GetUserModel().ducksCountOneDay, ducks.GetUserModel().hasAlertedMaxDuckCount) = (0, false);
            return HideAnew(MapHideManager.Of<FindDucksActivityMapDucksManager>());
        })),
        new("Add Found Ducks", CheatPages.Map, static text => During<FindDucksActivityController>(ActivityType.DailyEvent_Ducks, ducks =>
        {
            if (NumberOrZero(text) is not (>= 1 and var found)) return "write how many into the field first";
            // The same number goes onto both counters before the controller counts and sends
            // awards: with 3 in the field each grows by 3.
            ducks.GetUserModel().ducksCountOneDay += found;
            ducks.GetUserModel().ducksCache += found;
            ducks.UpdateDucksCountAndCheckSendAwards();
            ActivityEntry.Of(ActivityType.DailyEvent_Ducks)?.UpdateView();
            Close();
            return null;
        })),
        new("Balloon Add Bomb", CheatPages.Map, static text => During<BalloonActivityController>(ActivityType.DailyEvent_Balloon_A, balloon =>
        {
            // The sign chooses: 5 adds five bombs, while -1 adds none and makes the rank list
            // start from 0 again. With 0 only the entry to the map is replayed.
            var (race, bombs) = (balloon.GetUserModel(), NumberOrZero(text));
            race.bombCount += Math.Max(bombs, 0);
            if (bombs < 0)
            {
                race.lastShownRank = race.lastShowIndex = 0;
                balloon.RefreshRankList();
            }
            balloon.OnEnteredMapScene();
            Close();
            return null;
        })),
        new("Streak Set Count", CheatPages.Map, static text => During<LuckyStreakActivityController>(ActivityType.DailyEvent_LuckyStreak, horse =>
        {
            // The count until now becomes the last one. From 2 to 5, lastStreakCount gets 2 and
            // streakCount 5, as the right side of the tuple is read before either is set.
            if (NumberOrZero(text) is not (>= 0 and var count)) return "it can't be less than 0";
            (horse.GetUserModel().lastStreakCount, horse.GetUserModel().streakCount) = (horse.GetUserModel().streakCount, count);
            horse.OnEnteredMapScene();
            Close();
            return null;
        })),
        new("Save Money Change Money", CheatPages.Map, static text =>
        {
            if (ActivityManager.Instance?.GetUserModel<SaveMoneyActivityUserModel>(ActivityType.DailyEvent_SaveMoney) is not { } pig) return IsNotOn(ActivityType.DailyEvent_SaveMoney);
            // No more can be taken than is there: with 30 in it, -50 becomes -30 and leaves 0.
            pig.AddMoney(Math.Max(NumberOrZero(text), -pig.money), true);
            Game.SaveData();
            return null;
        }),
        new("Refresh Map Eggs", CheatPages.Map, static _ => During<EasterDayActivityController>(ActivityType.EasterDay, static _ => HideAnew(MapHideManager.Of<MapEggManager>()))),
        new("Add One Egg", CheatPages.Level, static _ => During<EasterDayActivityController>(ActivityType.EasterDay, static eggs =>
        {
            eggs.AddOneAgg();
            return null;
        })),
        new("Add Toy Car Score", CheatPages.Map, static text => During<ToyCarRacingActivityController>(ActivityType.ToyCarEvent, race =>
        {
            if (NumberOrZero(text) is not (>= 1 and var pieces)) return "write how many into the field first";
            race.GetUserModel().AddScore(pieces);
            ActivityMapPlayBtnDeco.UpdateViews();
            Close();
            return null;
        })),

        new("Test Notification", CheatPages.Launch, Number(static kind => AnswerOf(NotificationManager.Instance?.TestNotification(kind)))),
        new("Set a notification", CheatPages.Launch, static text =>
        {
            var (message, seconds) = ReadReminder(text);
            return AnswerOf(NotificationManager.Instance?.Remind(message, seconds));
        }),
        new("Add unicode prefix", CheatPages.Launch, static _ =>
        {
            // The backslash is kept as a character, so the code's last digits can be typed behind
            // it; ReadReminder decodes the text later.
            if (Panel is { } panel) panel._inputField.Value += @"\U000";
        }),
        new("Show Ads", CheatPages.Launch | CheatPages.Map, ShowAd),
        new("Show Achivement", CheatPages.None, static _ => VexaSocial.Instance?.ShowAchievementsUI()),
        new("Sr Switch", CheatPages.Launch, CheatIsSrUser),
    ];

    /// <summary>Decides in the game server's place, from the next start on, whether the player takes part in prices of his own; or lets it decide again.</summary>
    static void CheatIsSrUser(string text)
    {
        // Only the first letter counts, in either case, so "yes" is Y. Both A and an unknown
        // letter give -1; the empty text in told is what keeps the unknown one from being stored.
        var (member, told) = (text == "" ? ' ' : char.ToUpperInvariant(text[0])) switch
        {
            'Y' => (1, "you are sr user now"),
            'N' => (0, "you are <color=#ff601C>NOT</color> sr user now"),
            'A' => (-1, "you are clear cheat now"),
            _ => (-1, ""),
        };
        if (told == "")
        {
            Tell("\n<size=38>Please Input Parameter</size>:\n<color=#05701C>Y</color> : is sr user        \t\n<color=#05701C>N</color> : not sr user       \t\n<color=#05701C>A</color> : automatic judgment");
            return;
        }
        Prefs.Set(ScientificRevenueManager.CheatMembership, member);
        Prefs.Save();
        Game.QuitGameWithAlert(PopupPanelType.Default, told + " \n game will reboot");
    }

    /// <summary>Without a name in the field, one kind after the other.</summary>
    static string? ShowAd(string text)
    {
        // TryParse also takes numbers that belong to no format, so IsDefined has to ask again. An
        // empty field ends at _nextAd, too.
        if (!Enum.TryParse(text, true, out AdFormat format) || !Enum.IsDefined(format)) format = _nextAd;
        // A missing script gives null and counts as not ready. _nextAd then stays, and the next
        // press tries the same kind again.
        if (GoogleMobileAdsScript.instance?.ShowOrHide(format) != true) return $"no {format} is ready";
        // Goes on from the format just used, even a named one, and wraps at the end: of three, 2
        // leads to (2 + 1) % 3 = 0. This needs values that run from 0 without gaps.
        _nextAd = (AdFormat)(((int)format + 1) % Enum.GetValues<AdFormat>().Length);
        // What stands below the game lies below this panel, too.
        if (AdPlatform.Stands(format)) Close();
        return null;
    }

    static AdFormat _nextAd;

    static string? HideAnew(MapHideManager? hidden)
    {
        if (hidden == null) return "nothing hides on this map";
        hidden.Refresh();
        hidden.Show();
        return null;
    }

    /// <summary>
    /// The controller must be there and its event started before press runs, so a press needn't ask
    /// for either.
    /// </summary>
    static string? During<T>(ActivityType type, Func<T, string?> press) where T : ActivityController =>
        ActivityManager.Instance?.GetController<T>(type, false) is { } controller && controller.GetActivityStatus() == ActivityStatus.Started ? press(controller) : IsNotOn(type);

    /// <summary>Whoever is too early learns to which day he can set his clock.</summary>
    static string IsNotOn(ActivityType type)
    {
        // A next start that isn't after now means there is none to wait for. Otherwise it is told
        // in the zone and format that SetTime reads, and can be typed there as it stands.
        var next = ActivityPlan.Current.Next(type, Clock.Now);
        return next > Clock.Now ? $"this event isn't on before {GetTimeStringAmarican(next.ToUnixTimeSeconds())}" : "this event isn't on for this player";
    }

    /// <summary>"Hi 30" says Hi in 30 seconds. Without a number at its end a text comes in 10.</summary>
    public static (string Message, int Seconds) ReadReminder(string text)
    {
        // Decoding comes first, so the last space is looked for in the final text. "Hi 30" has its
        // gap at 2 and gives ("Hi", 30); "30" has none and " 30" has it at 0, so both stay whole
        // and come in 10.
        text = MiscUtils.DecodeUTF16(text);
        var gap = text.LastIndexOf(' ');
        return gap > 0 && int.TryParse(text.AsSpan(gap + 1), NumberStyles.Integer, CultureInfo.InvariantCulture, out var seconds) ? (text[..gap], seconds) : (text, 10);
    }

    /// <summary>
    /// Null, from a missing manager, is answered like false. The yes or no doesn't say which reason
    /// it was, so the answer names several.
    /// </summary>
    static string? AnswerOf(bool? reminds) => reminds == true ? null : "there is nothing to say, it would be night, or the player doesn't want to be reminded";
}
