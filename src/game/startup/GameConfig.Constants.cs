namespace Brisklume;

/// <summary>Numbers that the whole game goes by. Times are in seconds.</summary>
public sealed partial class GameConfig
{
    public const string UI_VIEW_SHOW_START = "UI_VIEW_SHOW_START";
    public const string UI_VIEW_SHOW_FINISHED = "UI_VIEW_SHOW_FINISHED";
    public const string MAP_OBJECT_ON_CLICK = "MAP_OBJECT_ON_CLICK";

    public const string AB_DEFAULT_POLICY = "d";
    public const string AB_SMALL_POLICY = "s";

    /// <summary>Tasks that open visits, the wishing tree of each map, and the island.</summary>
    [RowOf("TaskConfig")]
    public const string VISITING_UNLOCK_TASK = "T_EntranceMeettheNeighbors", WISHING_TREE_UNLOCK_TASK = "T_BedroomCleanWishtree",
        ISLAND_TREE_UNLOCK_TASK = "T_IMEntranceExamineSandCastle", ISLAND_UNLOCK_TASK = "T_AtticSailToIsland";

    /// <summary>The player's own name among the object names.</summary>
    public const string PLAY_NAME_KEY = "P0";

    /// <summary>The player, and animals that he gives names to.</summary>
    [RowOf("ObjectNameConfig")] static readonly string[] Named = [PLAY_NAME_KEY, "C4", "C9"];

    public const float MAP_EDITORHOLD_BASE = 0.2f, MAP_EDITORHOLD_THRESHOLD = 0.5f;

    public const int WINDOW_BG_PER_LEVEL = 15, WINDOW_BG_COUNT = 8, FLYMOB_ROUND_MAX_FILL_NUM = 2, HONEYJAR_HONEY_COUNT = 9,
        SKINGROUP_INIT_COUNT = 3, DEFAULT_MAX_VISIBLE_ROWS = 9, DEFAULT_MAX_VISIBLE_COLS = 12, OpenedMapZone = 2, CrossBombArea = 2,
        AVATAR_COUNT = 15;

    // explosions
    public const float COMPLEX_BORN_TIME = 0.3f, HONEYJAR_EXPLODE_SPEED = 8, STRIPED_EXPLODE_SPEED = 19, STRIPED_EXPLODE_TIME = 0.4f,
        SQUARE_STRIP_EXPLODE_DELAY = 0.2f, COLOR_COLOR_EXPLODE_DELAY = 2.7f, COLOR_COLOR_EXPLODE_DELAY_MAGIC_MIRROR = 0.6f,
        COLOR_COLOR_EXPLODE_SPEED = 12, COLOR_COLOR_EXPLODE_TIME = 1.2f, SQUARE_2ND_EXPLODE_DELAY = 0.3f,
        BOMB_SQUARE_SECOND_DELAY = 0.3f, SQUARE_EXPLODE_TIME = 1f / 60, SQUARE_STRIP_EXPLODE_TIME = 1f / 60,
        BIG_SQUARE_EXPLODE_TIME = 1f / 60, STRIPED_EXPLODE_INTERVAL = 0.05f;

    // swaps and matches
    public const float SWAP_TIME = 0.167f, SWAP_SCALE = 1.3f, COMPLEX_GATHER_TIME = 0.1f, ELIMINATE_TIME = 0.334f,
        GIFT_ELIMINATE_TIME = 0, COMPLEX_COMBIN_TIME = 0.7f, COMPLEX_SQUAREMATCH_TIME = 0.18f, FORM_BOMB_TIME = 0.167f;

    // delays of collected pieces
    public const float COLOR_PROP_DELAY_TIME = 1.55f, SQUARE_EXPLODE_RECV_DELAY = 0.5f, FLYMOB_RECV_DELAY = 0.35f,
        MICEBOX_RECV_DELAY = 0.5f, ANTIQUEBOX_RECV_DELAY = 0.35f, FIREWORK_RECV_DELAY = 1.25f, DOOR_RECV_DELAY = 2, GIFT_GATHER_TIME = 0.15f,
        SQUARE_STRIP_DELAY = 0.2f, SPRAWL_JAM_INTERVAL = 0.1f;

    // colour bombs and dye
    public const float COLOR_WITH_COLOR_INTERVAL = 0.03f, COLOR_TRIGGER_INTERVAL = 0.2f, COLOR_START_TRAIL_INTERVAL = 0.05f,
        COLOR_TRAIL_FLY_TIME = 0.2f, COLOR_EXPLODE_TIME = 0.2f, COLOR_DELAY_TIME = 0.6f, JAMMING_TIME_MAX_TRIGGER_INTERVAL = 0.7f,
        JAMMING_TIME_MIN_TRIGGER_INTERVAL = 0.1f, JAMMING_TIME_DURATION = 2.1f, DYE_TRIGGER_INTERVAL = 0.05f,
        DYE_BUBBLE_SPLASH_TIME = 0.5f, DYE_EXPLODE_TIME = 0.2f, DYE_DELAY_TIME = 0.1f;

    // falling and moving
    public const float MOVE_SPEED = 3.3f, MOVE_SPEED_MAX = 18, MOVE_ACCELERATION = 28, MOVE_ACCELERATION_OUT_OF_VIEW = 8,
        BUBBLE_MOVE_SPEED = 4, ANIM_BUBBLE_MOVE_TIME = 0.467f, CONVEYOR_MOVE_SPEED = 6, MOVE_END_CHECK_DELAY = 1f / 12,
        ITEM_FLY_TO_TARGET = 0.8f, PARTICLE_ZOREDER = -10;

    // boosters
    public const float PROP_SPOON_TIME = 1.3f, PROP_CROSS_TIME = 0.8f, PROP_COLOR_TIME = 0.4f, PROP_ADD_5_MOVES = 0.1f;

    // which hits also touch the neighbours
    public const bool MATCH_TRIGGER_SIDEELIM = true, EXPLOSION_TRIGGER_SIDEELIM = true, DESTRUCT_TRIGGER_SIDEELIM = false,
        SPOON_TRIGGER_SIDEELIM = true, CRUSH_WHEN_ELIMINATED = true, CRUSH_WHEN_SIDEELIMED = false, DEBUG_MOVE_INFO = false;

    /// <summary>Seconds that a visit waits for the server.</summary>
    public const float VISIT_WAIT_SERVER_TIME_LENGTH = 7;

    /// <summary>Single files that ship enciphered can only be read with the key that they were written with.</summary>
    public static readonly string CONF_CRY_KEY = Environment.GetEnvironmentVariable("BRISKLUME_DATA_KEY") is { Length: > 0 } key ? key : "h4Tz8nWc1E";

    public static int CONF_DATA_VERSION;

    /// <summary>The version of each group's pack.</summary>
    public static readonly int[] CONF_VERSIONS = [200000, 200001, 200002];

    /// <summary>Bundles that are fetched without asking.</summary>
    public static readonly string[] AUTO_DOWNLOAD_AB = ["musics.ab"];

    /// <summary>Between two showings of the board's direction arrows.</summary>
    public static float DIR_INTERVAL;

    /// <summary>Before a swap is hinted at; the level settings replace it.</summary>
    public static float HINT_INTERVAL;

    public static bool MATCH_FOURSQUARE, MATCH_DYE_BOMB;

    /// <summary>Variant of the board's rules: with 1, square bombs blast twice.</summary>
    public static int VUZ_TYPE;

    static GameConfig()
    {
        Reset();
        Runner.Resetting += Reset;
    }

    /// <summary>What tables and makers change holds for one run.</summary>
    static void Reset() =>
        (CONF_DATA_VERSION, DIR_INTERVAL, HINT_INTERVAL, MATCH_FOURSQUARE, MATCH_DYE_BOMB, VUZ_TYPE) = (1, 20, 5, true, false, 0);

    public static int GetMaxHP(AdditionType type) => type switch
    {
        AdditionType.IceLayer => 2,
        AdditionType.Cloud or AdditionType.Tiles => 3,
        _ => 1,
    };

    public static int GetMaxHP(ElementType type, int subType) =>
        type == ElementType.Bomb && subType == (int)BombType.BigBomb2x2 ? 8 : ElementKind.Of(type).MaxHp;

    public static int GetMaxHP(ObstacleType type) => type switch
    {
        ObstacleType.Pretzel or ObstacleType.IceBlock => 2,
        ObstacleType.Chain => 99,
        ObstacleType.Container => 3,
        _ => 1,
    };

    /// <summary>How many pieces an element sets free.</summary>
    public static int GetSpawnNumber(ElementType type) => type switch
    {
        ElementType.HoneyJar => 9,
        ElementType.JamJar => 1,
        ElementType.PopcornBucket or ElementType.BubbleNozzle => 3,
        _ => 0,
    };

    public static string GetSpineElementResName() => "Level/Elements/SpineElements";
}
