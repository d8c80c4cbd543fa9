/*
 * Checks names by looking them up in the loaded tables and the mounted assets, and collects a
 * message for each that is missing. OfTable and OfScenes each start with a fresh list and let
 * CheckMembers walk the whole tree, where the name of a member decides what its value must be.
 * OfTable then adds checks that depend on the table, through Texts and CheckRow, and OfScenes
 * checks the motions of actors. The checks report through Expect, which goes on after a fault, so
 * one run can show many.
 */
using Brisklume;

namespace Packer;

/// <summary>
/// Finds names in tables and scenes that belong to nothing: to no task, person, thing, motion or text. The game goes on without what is missing, so only its
/// players would notice. All tables must have been read, and what has been packed must be mounted.
/// </summary>
sealed class Names
{
    /// <summary>What is named by which members, in whichever table or step they stand.</summary>
    static readonly (string What, Func<string, bool> Exists, string[] Members)[] Kinds =
    [
        ("task", static name => TaskConfig.Current.GetItem(name) != null,
            ["active", "unactive", "finish", "build", "conditions", "bossStart", "bossEnd", "task", "taskId", "TaskID", "walkStartTasks", "walkEndTasks", "stringKeys"]),
        ("place", static name => MapPointConfig.Current.GetItem(name) != null, ["mutexPoints", "points", "clickPoint", "StandPoint"]),
        ("person", static name => CharactorConfig.Current.ContainsId(name), ["unLockCharactor", "CharacterId", "CharacterID", "npc", "place", "walk"]),
        ("thing or person", static name => IsThing(name) || CharactorConfig.Current.ContainsId(name), ["look", "change", "at", "to"]),
        ("fact", static name => CharacterInfoConfig.Current.funfacts.ContainsKey(name), ["unLockFunFact"]),
        ("letter", static name => LocalMailsConfig.Current.GetLocalMailData(name) != null, ["localMailWhenFinish"]),
        ("line", static name => CloseupConfig.Current.GetItem(name) != null, ["talk", "next"]),
        ("area", static name => AreaConfig.Current.GetItem(name) != null, ["areaId", "location", "photo"]),
        ("map", static name => Enum.IsDefined(typeof(MapType), name), ["mapType", "MapType", "unlockMaps"]),
        ("live event", static name => Enum.IsDefined(typeof(ActivityType), name), ["activeActivity"]),
        ("scene", IsScene, ["cutscene", "Cutscene", "cutsceneName"]),
        ("text", static name => LangConfig.Current.HasLangByKey(name), ["say", "read", "desKey", "desc", "DescriptionKey", "Name", "FullName", "Relationship", "Biography", "Text", "Content"]),
        ("picture", static name => Assets.Find<Picture>("ImaginationBubble/" + name) != null, ["think", "image"]),
        ("photo", static name => Assets.Find<Picture>("LocalMailPhotos/" + name) != null, ["Photo"]),
        ("sound", static name => Assets.Find<Clip>("Sounds/" + name) != null, ["clickSound", "audioClipName"]),
        ("furniture", static name => LangConfig.Current.HasLangByKey("furnitureType.name." + name), ["furnitureType"]),
        ("light", MapLight.Has, ["light"]),
        ("darkness", static name => name is "open" or "close" or "blink", ["iris"]),
        ("name to ask for", static name => LangConfig.Current.HasLangByKey("objName.default." + name), ["ask"]),
    ];

    /// <summary>The text that tells players what a row is called or says.</summary>
    static readonly Dictionary<string, Func<Node.Member, string>> Texts = new()
    {
        ["AreaConfig"] = static row => "Name." + row.Name,
        ["Closeup"] = static row => "closeup." + row.Name,
        ["GooglePlay"] = static row => "achievements.name." + row.Name,
        ["IAP"] = static row => "product." + row.Name,
        ["SkinConfig"] = static row => $"skin.name.{row.Value["id"]?.Text}_{row.Value["index"]?.Text}",
        ["TaskConfig"] = static row => "task.name." + row.Name,
    };

    /// <summary>
    /// Filled by Expect in the order of the checks. An empty list means that nothing was found
    /// missing.
    /// </summary>
    readonly List<string> _faults = [];

    /// <summary>The errors of a table, each with its place.</summary>
    public static List<string> OfTable(Node table)
    {
        var names = new Names();
        names.CheckMembers(table);
        // The file name without its extension selects the entry in Texts and the case in CheckRow,
        // so renaming a table's file switches its special checks off without an error.
        var name = Path.GetFileNameWithoutExtension(table.File);
        // Rows stand two levels down: the members of the table are groups, and the members of
        // those are the rows.
        foreach (var row in table.Members.SelectMany(static rows => rows.Value.Members))
        {
            // In TaskConfig a row named "x" needs the text "task.name.x"; in SkinConfig a row with
            // id "hat" and index 2 needs "skin.name.hat_2". Tables without an entry in Texts skip
            // this.
            if (Texts.TryGetValue(name, out var text)) names.Expect(LangConfig.Current.HasLangByKey(text(row)), row.Key, "text", text(row));
            names.CheckRow(name, row);
        }
        return names._faults;
    }

    /// <summary>The errors of a file of scenes.</summary>
    public static List<string> OfScenes(Node file)
    {
        var names = new Names();
        names.CheckMembers(file);
        // A motion can only be judged together with its actor, which CheckMembers doesn't know
        // when it sees a single member. Steps without "act" are passed over.
        foreach (var step in file.Members.SelectMany(static scene => scene.Value.Items))
            if (step["act"] is { } actor) names.CheckMotions(actor, actor.Text!, step["as"]);
        return names._faults;
    }

    /// <param name="at">Where the name stands.</param>
    bool Expect(bool exists, Node at, string what, string name)
    {
        // The error made here is not thrown; only its message is kept, with the place of the node
        // in it.
        if (!exists) _faults.Add(at.Error($"There is no {what} {name}.").Message);
        // Handing the result back lets a caller stop before checks that build on the missing
        // thing.
        return exists;
    }

    /// <summary>
    /// Goes down through items and members until a member's name is found in Kinds. Below that the
    /// value counts as names only, however deeply nested, and its own members are not looked at.
    /// </summary>
    void CheckMembers(Node node)
    {
        foreach (var item in node.Items) CheckMembers(item);
        foreach (var (name, _, value) in node.Members)
        {
            // The comparison is case-sensitive, which is why both "taskId" and "TaskID" are
            // listed. The first kind that fits wins, so a member name should stand in one kind
            // only. Without a match Find gives a default tuple, whose what is null.
            var (what, exists, _) = Array.Find(Kinds, kind => kind.Members.Contains(name));
            if (what == null) CheckMembers(value);
            else
                foreach (var word in Words(value))
                    // Title and text of a letter have a line between them.
                    foreach (var part in word.Text!.Split('|')) Expect(exists(part), word, what, part);
        }
    }

    /// <summary>All texts of a value that aren't empty.</summary>
    static IEnumerable<Node> Words(Node? value) => value is null or { IsNull: true } ? [] : value.Text is { Length: > 0 } ? [value] : value.Items.SelectMany(Words);

    /// <summary>What only the table as a whole tells.</summary>
    void CheckRow(string table, Node.Member row)
    {
        var (id, key, members) = row;
        // A row without "obj" counts as having an empty name, which the cases below treat each in
        // its own way.
        var who = members["obj"]?.Text ?? "";
        switch (table)
        {
            case "MapPointConfig":
                // Two empty parts are added so that indexes 1 and 2 exist for an id with fewer
                // underscores. "Hall_C2_Sofa" gives the person C2 and the thing Sofa.
                string[] parts = [.. id.Split('_'), "", ""];
                Expect(IsThing(parts[2]), key, "thing", parts[2]);
                CheckMotions(key, parts[1], members["sAction"], members["mActions"]);
                break;
            // The loop over looks starts at 1 and ends at the first number without an asset. If
            // the skin is "hat" and looks 1 and 2 exist, the rows hat_1 and hat_2 are expected in
            // SkinConfig, and look 3 ends it.
            case "ObjectConfig":
                Expect(IsThing(id) || CharactorConfig.Current.ContainsId(id), key, "thing or person", id);
                // All that it can wear on the map is to be chosen some day.
                if (MapObjectConfig.Current.GetItem(id) is { skinId: not "" and var skin } item)
                    for (var look = 1; Assets.Find<SceneObject>(item.SkinPath(look)) != null; look++) Expect(SkinConfig.Current.GetItem($"{skin}_{look}") != null, key, "row of SkinConfig for", $"{skin}_{look}");
                break;
            case "ClickFeedbackConfig":
                Expect(IsThing(who), key, "thing", who);
                break;
            case "TalkConfig":
                // The two occasion words are no motions and would be reported if they were looked
                // up. Rows spoken by HostVoice are checked against the motions of C1.
                foreach (var action in Words(members["actions"]))
                    if (action.Text is not (MapCharactorObject.ClickOccasion or MapCharactorObject.WelcomeOccasion)) CheckMotions(key, who == MapCharactorObject.HostVoice ? "C1" : who, action);
                // The default text is required only where no image is named; a missing, null or
                // empty "image" all count as none.
                if (!Words(members["image"]).Any()) Expect(LangConfig.Current.HasLangByKey("sb.default." + id), key, "text", "sb.default." + id);
                break;
            // Only a value of exactly two parts gets here: "C2_happy" is checked as person C2 with
            // face happy, while "C2" or "C2_very_happy" matches no case.
            case "TaskConfig" when members["buildIcon"]?.Text?.Split('_') is [var builder, var mood]:
                CheckFace(key, builder, mood);
                break;
            case "Closeup":
                CheckFace(key, who, members["anim"]?.Text);
                CheckFace(key, members["obj2"]?.Text ?? "", members["anim2"]?.Text);
                break;
            case "ActivityPlan":
                CheckEvent(key, id);
                break;
            case "CutsceneFinishFeedbackConfig" or "EventConfig":
                // An id that is no scene is still accepted if some task uses it for the start or
                // the end of its building.
                Expect(IsScene(id) || TaskConfig.Current.items.Values.Any(task => id == task.sBuildCutsceneId || id == task.eBuildCutsceneId), key, "scene", id);
                break;
        }
    }

    /// <summary>What players see of a live event.</summary>
    void CheckEvent(Node at, string id)
    {
        // The id must be a name in ActivityType: Parse throws on an unknown one, which ends the
        // whole check instead of adding a fault.
        var controller = ActivityManager.Make(Enum.Parse<ActivityType>(id));
        // An offer is all that one sees of a sale, and has its button by itself.
        if (controller is IOSFeaturePromotionController) return;
        // A missing controller doesn't stop the check, so the button is still looked for; the
        // pattern after that fails on null and returns.
        Expect(controller != null, at, "row of ActivityManager.Kinds for", id);
        Expect(Assets.Find<SceneObject>("Map/Normal")!.GetAllInChildren<ActivityEntry>(true).Exists(button => $"{button.type}" == id), at, "button for", id);
        if (controller is not MapActivityController { Parts: var (thing, scenes) }) return;
        // An empty thing means that the event has no place to check. CheckMotions gets no motions
        // here, so it only tests that a person or an event thing of that name exists.
        if (thing != "" && Expect(IsThing(thing), at, "place on the maps for", thing)) CheckMotions(at, thing);
        foreach (var scene in scenes) Expect(IsScene(scene), at, "scene", scene[(scene.IndexOf("Cutscence/", StringComparison.Ordinal) + 10)..]);
    }

    static bool IsScene(string name) => Assets.Find<SceneObject>(AssetUtility.CutscenePath(name)) != null;

    /// <summary>Something on a map, one of its areas, or a place of a live event.</summary>
    static bool IsThing(string name) => AreaConfig.Current.items.Any(area => area.id == name || Assets.Find<SceneObject>(area.UnlockResourcePath)?.Find(name) != null)
        || Enum.GetValues<MapType>().Select(static map => Assets.Find<SceneObject>(MapManager.PathOf(map))).Any(map =>
            map?.Find("Events/" + name) != null || map?.Get<MapManager>()?.animals?.GetAllInChildren<MapObject>(true).Exists(thing => thing.Object.Name == name) == true);

    /// <summary>What a person does, or the thing of a live event.</summary>
    void CheckMotions(Node at, string who, params ReadOnlySpan<Node?> motions)
    {
        var person = Assets.Find<SceneObject>(MapCharactorObject.PathOf(who))?.Get<MapCharactorObject>();
        var thing = Assets.Find<SceneObject>("Events/" + who)?.Get<ActivityMapThing>();
        // Leaves after one fault instead of reporting each motion. It also ensures that thing is
        // not null below wherever person is.
        if (!Expect(person != null || thing != null, at, "person or thing", who)) return;
        // If both exist the person alone is asked, since the thing's answer is used only when
        // person is null. Null or empty lists give no words and so no faults.
        foreach (var list in motions)
            foreach (var motion in Words(list)) Expect(person?.Does(motion.Text!) ?? thing!.Does(motion.Text!), motion, $"motion of {who} called", motion.Text!);
    }

    void CheckFace(Node at, string who, string? face)
    {
        // An empty name or the ghost has no face to check and is no fault. An unknown person is
        // reported once, without a second fault for the face.
        if (who is "" or CloseupItem.Ghost || !Expect(CharactorConfig.Current.ContainsId(who), at, "person", who)) return;
        // A missing portrait, skeleton or data gives an empty list, so the face is then reported
        // as missing rather than the check failing.
        var faces = Assets.Find<SceneObject>(AssetUtility.PortraitPath(who))?.Get<Skeleton>()?.Data?.Skins ?? [];
        // Skins carry the person's name in front: face "smile" of C2 must be a skin called
        // "C2_smile". A null face looks for "C2_".
        Expect(Array.Exists(faces, skin => skin.Name == $"{who}_{face}"), at, $"face of {who} called", face ?? "");
    }
}
