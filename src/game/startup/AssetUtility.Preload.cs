/*
 * Works out which paths a level should have ready, and how many of each. RefreshPreloadList
 * empties the shared currPreloadDict and fills it again from the board's JSON: first the list for
 * any scene, then the common level list, then a list for each special kind of thing it finds.
 * Those lists are only read, and UnionPreloadListDict copies them over. Nothing is loaded here;
 * currPreloadDict just describes the board of the last call.
 */
using WqKit;

namespace Brisklume;

// Effects that a level can need at any moment, with how many of each.
public static partial class AssetUtility
{
    /// <summary>For the board that was looked at last.</summary>
    public static Dictionary<string, int> currPreloadDict { get; } = [];

    /// <summary>
    /// Goes in even when there is no board. The paths have the form that CreateCurveTemplate
    /// builds: "window1_in" becomes "CurveTemplate/window1_in".
    /// </summary>
    static readonly Dictionary<string, int> globalPreloadDict = new()
    {
        ["CurveTemplate/window1_in"] = 10, ["CurveTemplate/window1_out"] = 10, ["CurveTemplate/window2_in"] = 3, ["CurveTemplate/window2_out"] = 3,
        ["CurveTemplate/YunSlideDown"] = 1, ["CurveTemplate/YunSlideUp"] = 1, ["CurveTemplate/popupJellyCurve_in"] = 1,
        ["CurveTemplate/popupJellyCurve_out"] = 1,
    };

    /// <summary>
    /// Goes in for any board, even one without cells. Some of these paths are spelled out again
    /// elsewhere, such as target_flying2 in CreateFlyingTargetByTargetModel and Gold_flying_y in
    /// CreateRewardItem, so a renamed path has to change in both places.
    /// </summary>
    static readonly Dictionary<string, int> lvPreloadDictCommon = new()
    {
        ["Level/Grid/SpineCombo"] = 1, ["Effects/Particle/bomb/bomb"] = 5, ["Effects/Particle/move_combination/move_combination_1"] = 5,
        ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_1_a"] = 20, ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_1_b"] = 20,
        ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_zhadan_1_a"] = 20, ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_zhadan_1_b"] = 20,
        ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_2"] = 20, ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_3"] = 20,
        ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_4"] = 20, ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_zhadan_4"] = 20,
        ["Effects/Spine/SpecialEffect/ColorBomb_yuansu"] = 5, ["Effects/Spine/SpecialEffect/ColorBomb_zha"] = 5,
        ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_1_a"] = 3, ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_1_b"] = 3,
        ["Effects/Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_2"] = 3, ["Effects/Spine/SpecialEffect/ColorBomb_ColorBomb"] = 1,
        ["Effects/Particle/target/arrived_target"] = 3, ["Effects/Particle/target/target_flying"] = 6, ["Effects/Particle/target/target_flying2"] = 6,
        ["Effects/Particle/item_highlight/item_highlight"] = 1, ["Effects/Spine/item0"] = 1, ["Effects/Particle/item0/item0"] = 1,
        ["Effects/Particle/brick_change/brick_move"] = 1, ["Effects/Particle/brick_change/brick_move_0"] = 1,
        ["Effects/Particle/brick_eliminate/brick1_eliminate"] = 5, ["Effects/Particle/brick_eliminate/brick2_eliminate"] = 5,
        ["Effects/Particle/brick_eliminate/brick3_eliminate"] = 5, ["Effects/Particle/brick_eliminate/brick4_eliminate"] = 5,
        ["Effects/Particle/brick_eliminate/brick5_eliminate"] = 5, ["Effects/Particle/brick_eliminate/brick6_eliminate"] = 5,
        ["Effects/Particle/brick_eliminate/brick7_eliminate"] = 5, ["Effects/Particle/brick_eliminate/brick8_eliminate"] = 5,
        ["Effects/Particle/brick_eliminate/brick9_eliminate"] = 5, ["Effects/Particle/brick_eliminate/brick10_eliminate"] = 5,
        ["Effects/Particle/brick_eliminate/brick11_eliminate"] = 5, ["Effects/Particle/number/+5"] = 1, ["Effects/Particle/number/fly_number"] = 1,
        ["Effects/Particle/number/arrived_number"] = 1, ["Effects/Spine/number"] = 1, ["Effects/Particle/Gold/Gold_flying"] = 5,
        ["Effects/Particle/Gold/Gold_arrived"] = 5, ["Effects/Spine/Gold"] = 5, ["Effects/Spine/Gold2"] = 10,
        ["Effects/Particle/Gold/Star_flying_y"] = 1, ["Effects/Particle/Gold/Gold_flying_y"] = 10,
        ["Effects/Particle/explode_striped_vuz/zha_shizi"] = 6, ["Effects/Particle/explode_striped_vuz/zha_5x5_z"] = 3,
        ["Effects/Particle/explode_striped_vuz/zha_shu"] = 4, ["Effects/Particle/explode_striped_vuz/zha_heng"] = 4,
        ["Effects/Particle/progressUI/progress_flying_hua"] = 1, ["Effects/Particle/progressUI/progress_hua"] = 1,
    };

    /// <summary>
    /// Chosen by a collection of type ToyUnicorn, not by an element. Only the ending "_xin" keeps
    /// these keys apart from two in the common list.
    /// </summary>
    static readonly Dictionary<string, int> lvPreloadEnvelop = new()
    {
        ["Effects/Particle/target/target_flying2_xin"] = 2, ["Effects/Particle/target/target_flying_xin"] = 2,
    };

    static readonly Dictionary<string, int> lvPreloadDictIce = new()
    {
        ["Effects/Particle/ice_layer/ice_layer_break"] = 20,
    };

    static readonly Dictionary<string, int> lvPreloadDictDyerug = new()
    {
        ["Effects/Particle/dye_rug/dye_rug_1"] = 3, ["Effects/Particle/dye_rug/dye_rug_2"] = 3, ["Effects/Particle/dye_rug/dye_rug_3"] = 3,
        ["Effects/Particle/dye_rug/dye_rug_4"] = 3, ["Effects/Particle/dye_rug/dye_rug_5"] = 3,
    };

    /// <summary>
    /// Chosen by elements of type FireWork, which the name of the list doesn't tell.
    /// </summary>
    static readonly Dictionary<string, int> lvPreloadDictWildBirds = new()
    {
        ["Effects/Particle/wild_birds/wild_birds_strike"] = 10, ["Effects/Particle/wild_birds/wild_birds_break"] = 10,
        ["Effects/Particle/wild_birds/wild_birds_flying"] = 10,
    };

    static readonly Dictionary<string, int> lvPreloadDictWaffle = new()
    {
        ["Effects/Particle/Waffle/waffle1_break"] = 10, ["Effects/Particle/Waffle/waffle4_2_break"] = 10,
        ["Effects/Particle/Waffle/waffle5_break"] = 10, ["Effects/Particle/Waffle/waffle6_break"] = 10,
    };

    static readonly Dictionary<string, int> lvPreloadDictMiceHolder = new()
    {
        ["Effects/Particle/MiceBox_broken/MiceBox_broken"] = 5,
    };

    static readonly Dictionary<string, int> lvPreloadDictCookie = new()
    {
        ["Effects/Particle/Pretzel/pretzel_break"] = 20,
    };

    static readonly Dictionary<string, int> lvPreloadDictTeleporter = new()
    {
        ["Effects/Particle/Teleporters/Teleporters_htn"] = 4, ["Effects/Particle/Teleporters/Teleporters_top"] = 4,
    };

    static readonly Dictionary<string, int> lvPreloadDictCake = new()
    {
        ["Effects/Particle/cake/cake_break"] = 20,
    };

    static readonly Dictionary<string, int> lvPreloadDictAntiqueBox = new()
    {
        ["Effects/Particle/antiquebox/antiquebox_break1"] = 5, ["Effects/Particle/antiquebox/antiquebox_break2_has"] = 5,
        ["Effects/Particle/antiquebox/antiquebox_break4_3"] = 5, ["Effects/Particle/antiquebox/antiquebox_break5"] = 5,
    };

    /// <summary>Lists what a board needs, or only what every scene does.</summary>
    public static void RefreshPreloadList(WqJSONObject? conf, int opt = 0)
    {
        // Without this a second call would throw at the first curve, whose path would still be
        // there. The dictionary itself stays the same one, so whoever holds it sees the new board.
        currPreloadDict.Clear();
        UnionPreloadListDict(currPreloadDict, globalPreloadDict);
        if (conf == null) return;
        UnionPreloadListDict(currPreloadDict, lvPreloadDictCommon);
        // A board without cells gives an empty array, and null entries are dropped, so the tests
        // below can use each cell unchecked.
        var cells = (conf.Get("cells")?.list ?? []).OfType<WqJSONObject>().ToArray();
        // Collections stand in the board's own list or in a cell. A cell without one adds a null,
        // which TypeOf reads as 0.
        var collections = (conf.Get("collections")?.list ?? []).Concat(cells.Select(static c => c.Get("collection")));
        // The tests ask whether a thing is there, not how often: one Waffle cell or thirty add the
        // same four paths with 10 each.
        AddIf(collections.Any(static c => TypeOf(c) == (int)CollectionType.ToyUnicorn), lvPreloadEnvelop);
        AddIf(Has("addition", (int)AdditionType.IceLayer), lvPreloadDictIce);
        AddIf(cells.Any(static c => c.Get("dyeRug") != null), lvPreloadDictDyerug);
        AddIf(Has("element", (int)ElementType.FireWork), lvPreloadDictWildBirds);
        AddIf(Has("element", (int)ElementType.Waffle), lvPreloadDictWaffle);
        AddIf(Has("element", (int)ElementType.MiceBox), lvPreloadDictMiceHolder);
        AddIf(Has("obstacle", (int)ObstacleType.Pretzel), lvPreloadDictCookie);
        // A missing teleId reads as 0, so only cells with a positive one count.
        AddIf(cells.Any(static c => c.GetInt("teleId", 0) > 0), lvPreloadDictTeleporter);
        AddIf(Has("element", (int)ElementType.CupCake), lvPreloadDictCake);
        AddIf(Has("element", (int)ElementType.AntiqueBox), lvPreloadDictAntiqueBox);

        // A missing layer and a layer without a type both read as 0, so Has can only tell types
        // apart that aren't 0.
        static int TypeOf(WqJSONObject? item) => item?.GetInt("type", 0) ?? 0;
        bool Has(string layer, int type) => cells.Any(c => TypeOf(c.Get(layer)) == type);
        static void AddIf(bool needed, Dictionary<string, int> list)
        {
            if (needed) UnionPreloadListDict(currPreloadDict, list);
        }
    }

    /// <summary>Adds the second list to the first. They have no path in common.</summary>
    public static void UnionPreloadListDict(Dictionary<string, int> dict1, Dictionary<string, int> dict2)
    {
        // Add throws on a path that is there already, rather than summing the counts, and what was
        // copied before it stays. One board can bring in several lists, so a path may stand in
        // only one of them, the global and common ones included.
        foreach (var (path, count) in dict2) dict1.Add(path, count);
    }
}
