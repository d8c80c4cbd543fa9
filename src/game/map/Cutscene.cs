using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// One step of a scene. Which member is set says what happens; the others say where and how. A step takes its seconds, and one that goes
/// <see cref="along"/> begins together with the one before.
/// </summary>
[Authored]
public sealed class CutsceneStep
{
    /// <summary>The thing that the camera looks at, a thing that gets its new look, and the light of the day.</summary>
    public string look = "", change = "", light = "";

    /// <summary>Somebody stands somewhere, walks somewhere, or does something.</summary>
    public string place = "", walk = "", act = "", at = "", to = "", @as = "";

    /// <summary>The first line of a dialogue, a text over a thing, and a picture of what somebody thinks of.</summary>
    public string talk = "", say = "", think = "";

    /// <summary>A letter that is read aloud during the steps that follow, until somebody talks.</summary>
    public string read = "";

    /// <summary>The room of which a photo is taken: all in it is done.</summary>
    public string photo = "";

    /// <summary>For whom the player is asked for a name, unless there is one.</summary>
    public string ask = "";

    /// <summary>The dark opens or closes round the middle, or closes and opens again, as when time passes: open, close or blink.</summary>
    public string iris = "";

    public float seconds;
    public bool along;

    /// <summary>The camera looks at something small, from as near as the player can.</summary>
    public bool near;

    /// <summary>Who has no part in the scene stands and watches unless he hides somebody, and animals live on. Else all of them are out of its way.</summary>
    public bool stay;

    public string Who => Comes != "" ? Comes : act;

    /// <summary>Who gets to a thing.</summary>
    public string Comes => place != "" ? place : walk;
}

/// <summary>A scene of the story, step by step. Whenever it is skipped, all is as if it had been played to its end.</summary>
public sealed class Cutscene : Component
{
    const float ChangeDelay = 0.15f;

    public List<CutsceneStep> steps = [];

    /// <summary>The close-ups forget whom they showed last when it is over.</summary>
    public bool clearCloseupCacheCharactorID;

    /// <summary>Counts for the statistics.</summary>
    [Runtime] public bool trackable;

    /// <summary>People are among themselves: what they say is only for those who look there.</summary>
    [Runtime] public bool isPrivate;

    Routine? _playing;
    int _next;
    double _beganAt;

    /// <summary>The player hasn't seen it to its end.</summary>
    public bool IsSkipped { get; private set; }
    public bool IsStopped { get; private set; }

    /// <summary>Seconds for which it has been playing.</summary>
    public float PlayedTime => (float)(Clock.Time - _beganAt);

    /// <summary>People talk, a photo is looked at, or the player is asked something, and it goes on when that is over.</summary>
    bool _talks, _hasPhoto, _asks;

    Bubble? _bubble;
    Letter? _letter;

    /// <summary>Told with the scene itself.</summary>
    public event Action<Cutscene>? Finished;

    /// <summary>Who takes part.</summary>
    public IReadOnlyList<string> Actors => field ??= [.. steps.Select(static step => step.Who).Where(static who => who != "").Concat(Talkers.Select(static talker => talker.Who)).Distinct()];

    /// <summary>The others needn't make room.</summary>
    public bool AllStay => steps.Exists(static step => step.stay);

    /// <summary>Those who talk and have no other part: at which thing, and how many seconds after the scene begins.</summary>
    IReadOnlyList<(string Who, string Thing, float Seconds)> Talkers => field ??= [.. FindTalkers()];

    IEnumerable<(string, string, float)> FindTalkers()
    {
        var (known, thing) = (new HashSet<string>(), "");
        foreach (var (step, start) in Timed)
        {
            if (step.Who != "") known.Add(step.Who);
            if (step.to + (step.place != "" ? step.at : step.look) is not "" and var named) thing = named;
            for (var line = CloseupConfig.Current.GetItem(step.talk); line != null; line = CloseupConfig.Current.GetItem(line.nextId))
                foreach (var who in line.objectId)
                    if (CharactorConfig.Current.ContainsId(who) && known.Add(who)) yield return (who, thing, start);
        }
    }

    /// <summary>All steps, and when they begin if nobody talks.</summary>
    IEnumerable<(CutsceneStep Step, float Start)> Timed
    {
        get
        {
            var (start, end) = (0f, 0f);
            foreach (var step in steps)
            {
                if (!step.along) start = end;
                end = MathF.Max(end, start + step.seconds);
                yield return (step, start);
            }
        }
    }

    /// <summary>Where everybody stands at last: at which thing, and from its own place to his. Chosen for all of them at once, and those who act come first.</summary>
    Dictionary<string, (MapSpot Spot, Vector3 Way)> Places => field ??= FindPlaces();

    Dictionary<string, (MapSpot Spot, Vector3 Way)> FindPlaces()
    {
        var places = new Dictionary<string, (MapSpot Spot, Vector3 Way)>();
        var taken = Map!.Charactors.Values.Where(who => who.IsHere && !Actors.Contains(who.id)).Select(static who => who.Goal).ToList();
        // Whoever sits there has the others beside him, and not before his knees.
        var last = steps.Where(step => step.Comes != "" && steps.FindLast(other => other.Comes == step.Comes) == step).OrderByDescending(Sits).ToArray();
        foreach (var step in last) Add(step.Comes, Spot(step), beside: !Sits(step) && last.Any(other => Sits(other) && Spot(other) == Spot(step)));
        foreach (var (who, thing, _) in Talkers) Add(who, Spot(thing), beside: places.Values.Any(place => place.Spot == Spot(thing)));
        return places;

        void Add(string who, MapSpot? spot, bool beside)
        {
            if (spot == null) return;
            var way = Map!.FindRoomAt(spot, taken, Map.GetMapCharactorObject(who)?.Object.Position, beside);
            places[who] = (spot, way);
            taken.Add(spot.Place + way);
        }
    }

    /// <summary>Whoever stands there hides one of those who come.</summary>
    public bool HasSomebodyBehind(Vector3 place) => Places.Values.Any(own => MapManager.IsBefore(place, own.Spot.Place + own.Way));

    /// <summary>Whoever works on a seat has its own place until somebody comes to sit there.</summary>
    Vector3? PlaceAt(MapSpot spot, string who)
    {
        if (!Places.TryGetValue(who, out var place) || place.Spot != spot) return null;
        var isFirst = steps.Find(step => step.Comes != "" && Spot(step) == spot)?.Comes == who;
        var somebodyWillSit = steps.Skip(_next).Any(step => step.Comes != who && Spot(step) == spot && Sits(step));
        return somebodyWillSit && isFirst && spot.IsReached ? Vector3.Zero : place.Way;
    }

    /// <summary>Whoever comes with this step sits down there. An animal sleeps on a seat, too.</summary>
    bool Sits(CutsceneStep comes) => comes.Comes != "" && Spot(comes) is { isSeat: true } && steps.Skip(steps.IndexOf(comes)).Any(step => step.act == comes.Comes
        && (step.@as == MapCharactorObject.SitAction || step.@as == MapCharactorObject.SleepAction && Map?.GetMapCharactorObject(step.act)?.sleep != null));

    void MakeRoom(MapSpot spot, CutsceneStep comes)
    {
        foreach (var (id, place) in Places)
            if (id != comes.Comes && place.Spot == spot && Map?.GetMapCharactorObject(id) is { } who && who.IsAt(spot) && Vector3.Distance(who.Goal, spot.Place + place.Way) > 0.1f)
                who.ArriveAt(spot, comes.seconds, place.Way);
    }

    static MapManager? Map => MapManager.Current.Alive();
    static Closeup? Talk => Closeup.Current.Alive();

    public void Play()
    {
        _beganAt = Clock.Time;
        _playing = StartRoutine(Run());
    }

    IEnumerator Run()
    {
        for (_next = 0; _next < steps.Count;)
        {
            while (IsAwaited(_next)) yield return null;
            if (steps[_next].talk != "" && _letter.Alive() != null) yield return Wait.Until(IsLetterRead);
            var (length, isFirst) = (0f, _next == 0);
            do
            {
                var step = steps[_next++];
                Begin(step);
                // Nobody answers before the words have been read.
                length = MathF.Max(length, step.say != "" && _bubble is SpeechBubble words ? MathF.Max(step.seconds, words.ReadTime) : step.seconds);
            }
            while (_next < steps.Count && steps[_next].along);
            // For a photo everybody stands still.
            if (isFirst && !steps.Exists(static step => step.photo != "")) CallOthers(0);
            yield return Pass(length);
            if (_talks) yield return Wait.Until(static () => Talk is not { IsShow: true });
            _talks = false;
            if (_hasPhoto)
            {
                yield return Wait.Until(() => !_hasPhoto);
                CallOthers(Timed.ElementAt(_next - 1).Start);
            }
            if (_asks) yield return Wait.Until(static () => !UIBoxOverlay.HasBox);
            _asks = false;
        }
        if (_letter.Alive() != null) yield return Wait.Until(IsLetterRead);
        End();
    }

    /// <summary>A scene and its people keep step: while one of them waits, it does so with all that is said in it.</summary>
    IEnumerator Pass(float seconds)
    {
        do
        {
            yield return null;
            var waits = Actors.Any(static id => Map?.GetMapCharactorObject(id) is { IsPuase: true });
            _bubble.Alive()?.PauseOrResume(waits);
            if (!waits) seconds -= Clock.Delta;
        }
        while (seconds > Clock.Step * 0.01f);
    }

    bool IsLetterRead() => _letter.Alive() is not { IsRead: false };

    /// <summary>Somebody is still on his way to where he acts now, or talks.</summary>
    bool IsAwaited(int next)
    {
        for (var i = next; i < steps.Count && (i == next || steps[i].along); i++)
            if (steps[i].talk != "" ? Actors.Any(IsComing) : steps[i].act != "" && IsComing(steps[i].act)) return true;
        return false;

        bool IsComing(string id) => Map?.GetMapCharactorObject(id) is { IsMovingStatus: true } && !steps.Skip(next).Any(later => later.Comes == id);
    }

    /// <summary>Who is on the map already comes up while the others are at work, and is there when it is his turn.</summary>
    /// <param name="now">Seconds of the scene that are over.</param>
    void CallOthers(float now)
    {
        foreach (var (step, start) in Timed.Skip(_next))
            if (step.Comes != "" && steps.Find(first => first.Who == step.Who) == step && Map?.GetMapCharactorObject(step.Who) is { IsHere: true } who && Spot(step) is { } spot)
            {
                who.ArriveAt(spot, start - now + (step.walk != "" ? step.seconds : 0), PlaceAt(spot, who.id));
                _called.Add(step);
            }
        foreach (var (id, thing, seconds) in Talkers)
            if (Actor(id) is { } who && Spot(thing) is { } spot) who.ArriveAt(spot, MathF.Max(seconds - now, 1), PlaceAt(spot, id));
    }

    /// <summary>Steps whose people have set out before.</summary>
    readonly List<CutsceneStep> _called = [];

    void Begin(CutsceneStep step)
    {
        if (step.look != "") View(step.look, step.seconds, step.near);
        if (step.change != "") After(ChangeDelay, () => Change(step.change, seen: true));
        if (step.light != "" && Map != null) MapLight.Change(Map, step.light, step.seconds);
        if (step.say != "" || step.think != "") Say(step);
        if (step.photo != "") TakePhoto(step.photo);
        if (step.iris != "") Darken(step.iris);
        if (step.read != "") _letter = Letter.Show(step.read);
        if (step.ask != "") Ask(step.ask);
        if (step.talk != "")
        {
            Talk?.ShowById(step.talk);
            _talks = true;
        }
        if (step.act != "" && ActivityMapThing.Find(step.act) is { } thing)
        {
            thing.Act(step.@as, step.seconds);
            return;
        }
        var isNew = Map?.GetMapCharactorObject(step.Who) == null;
        if (Actor(step.Who) is not { } who) return;
        if (step.act != "") who.PlayAnim(step.@as, step.seconds);
        else if (Spot(step) is { } spot)
        {
            if (Sits(step)) MakeRoom(spot, step);
            if (step.place != "" && (isNew || !who.IsSeen)) who.PutAt(spot, PlaceAt(spot, who.id));
            else if (!_called.Contains(step)) who.ArriveAt(spot, step.seconds, PlaceAt(spot, who.id));
            // The camera goes along, unless it has begun to look somewhere.
            if (step.walk != "" && !step.along) View(step.to, MathF.Max(step.seconds, 1), step.near);
        }
    }

    /// <summary>The thing, and all who stand about it in the end.</summary>
    void View(string thing, float seconds, bool near)
    {
        const float around = 4;
        var spot = Spot(thing);
        Map?.ViewThing(thing, seconds, Places.Values.Select(static place => (place.Spot, At: place.Spot.Place + place.Way))
            .Where(place => spot != null && (place.Spot == spot || Vector3.Distance(place.At, spot.Place) < around)).Select(static place => place.At), near);
    }

    /// <summary>Whoever isn't here yet comes for the scene.</summary>
    MapCharactorObject? Actor(string id)
    {
        if (id == "" || Map?.LoadCharactorModel(id) is not { } who) return null;
        who.SetCurrCutscene(this);
        return who;
    }

    static MapSpot? Spot(CutsceneStep step) => Spot(step.walk != "" ? step.to : step.at);
    static MapSpot? Spot(string thing) => Map?.FindSpot(thing);

    void Ask(string name)
    {
        if (UIBoxOverlay.HasBox || GameManager.Instance!.User!.HasObjectName(name)) return;
        _asks = true;
        PopupPanelManager.Current!.ShowInputNameBox(name, null);
    }

    static void Darken(string way)
    {
        if (BlackScreen.Current.Alive() is not { } dark) return;
        if (way == "open") dark.ZoomOut();
        else if (way == "close") dark.ZoomIn();
        else dark.ZoomInOut();
    }

    /// <summary>Everybody looks at the player. Nell does so from the photo's edge, and isn't in the room as well.</summary>
    void TakePhoto(string area)
    {
        if (VuzEnvController.current.Alive() is not { } env || Map is not { } map) return;
        _hasPhoto = true;
        foreach (var who in map.Charactors.Values) who.FacePlayer();
        After(MapCharactorObject.TurnTime, () =>
        {
            var nell = map.GetMapCharactorObject(RoomCompeleteBox.Photographer)?.spine;
            var color = nell?.Color;
            nell?.Color = Color.Clear;
            if (map.FrameOf(area) is { } room) env.mapCamera.Glance(room, RoomCompeleteBox.Shape, () => RoomCompeleteBox.TakeScreenShot(env.mapCamera.camera, env.uiRoot));
            nell?.Color = color!.Value;
            EventManager.RegisterEvent(RoomCompeleteBox.ROOM_COMPELETE_BOX_COLOSED, OnPhotoSeen);
            PopupPanelManager.Current!.ShowRoomCompeleteBox(LangConfig.Current.GetLangByKey("Name." + area));
        });
    }

    void OnPhotoSeen()
    {
        EventManager.UnregisterEvent(RoomCompeleteBox.ROOM_COMPELETE_BOX_COLOSED, OnPhotoSeen);
        _hasPhoto = false;
    }

    protected override void OnDestroy() => OnPhotoSeen();

    void Say(CutsceneStep step)
    {
        if (Map?.MapObjects.GetValueOrDefault(step.at)?.TalkPoint is not { } over) return;
        // The player has asked for this: nobody's small talk lies over it.
        foreach (var who in Map!.Charactors.Values) who.CloseBubbleAction();
        if (step.say != "")
        {
            var bubble = over.Bubble<SpeechBubble>();
            bubble?.Speak(0, step.say, autoStop: true, usePadding: !isPrivate);
            _bubble = bubble;
        }
        else
        {
            var bubble = over.Bubble<ImaginationBubble>();
            bubble?.Image(0, step.think, autoStop: false, usePadding: !isPrivate, step.at);
            _bubble = bubble;
        }
    }

    static void Change(string thing, bool seen)
    {
        if (Map?.MapObjects.GetValueOrDefault(thing) is not MapEnviromentObject changed) return;
        if (seen) changed.ShowChange();
        else changed.RecoverSkin();
    }

    /// <summary>All that is left happens at once.</summary>
    public void Skip()
    {
        if (_playing == null || IsSkipped) return;
        (IsSkipped, _next) = (true, steps.Count);
        foreach (var step in steps)
        {
            if (step.change != "") Change(step.change, seen: false);
            if (step.Comes != "") Put(step.Who, Spot(step));
        }
        foreach (var (who, thing, _) in Talkers) Put(who, Spot(thing));
        _bubble.Alive()?.Stop();
        End();
        foreach (var step in steps)
            if (step.ask != "") Ask(step.ask);

        void Put(string id, MapSpot? spot)
        {
            // Who has been called away, or stands there already, isn't moved.
            if (spot == null || Map!.GetMapCharactorObject(id) is { } known && (known.CurrCutscene.Alive() is { } other && other != this || known.Spot == spot && !known.IsMovingStatus)) return;
            if (Actor(id) is not { } who) return;
            who.StandStill();
            who.PutAt(spot, PlaceAt(spot, id));
        }
    }

    /// <summary>Something else needs the map.</summary>
    public void Stop()
    {
        IsStopped = true;
        Skip();
    }

    void End()
    {
        if (_playing == null) return;
        _playing.Stop();
        _playing = null;
        if (_talks) Talk?.Hide(playNext: false);
        _letter.Alive()?.Hide();
        // Words go when they have been read, but a thought stays as long as the scene.
        if (_bubble is ImaginationBubble) _bubble.Alive()?.Stop();
        if (steps.Exists(static step => step.iris != "")) BlackScreen.Current.Alive()?.Hide();
        if (Map != null && steps.Exists(static step => step.light != "")) MapLight.Change(Map, "day", 0.6f);
        foreach (var step in steps)
            if (step.photo != "") EventManager.ExecuteEvent(EvaluationBoxAutoShowChecker.RoomCompletedEvent, "Name." + step.photo);
        Finished.Tell(this);
    }
}
