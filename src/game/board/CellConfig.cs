using WqKit;

namespace Brisklume;

/// <summary>A cell of a board, as a level has it.</summary>
public sealed class CellConfig
{
    public AdditionConfig? addition;
    public ElementConfig? element;
    public ObstacleConfig? obstacle;
    public ConveyorConfig? conveyor;
    public DyeRugConfig? dyeRug;
    public RoadNodeConfig? roadNode;

    /// <summary>-1 for none.</summary>
    public int generatorId = -1;

    public bool isShaft;

    /// <summary>0 for none; odd at the entry of a pair of portals, one more at its exit.</summary>
    public int teleporterId;

    /// <summary>Under water.</summary>
    public bool isFill;

    /// <summary>Kept for level files alone: pieces fall down, and up under water.</summary>
    public Vector2 direction;

    /// <summary>Otherwise there is a hole, which may still hold a point of the camera.</summary>
    public bool enable;

    public bool isExit, hasJam;

    /// <summary>The number of the camera's point that lies here (0 for none), the side to which it is moved by half a cell, and its water.</summary>
    public int cameraTarget, cameraTargetOffset, cameraMoveToId, cameraWaterLevel = -1;

    public NozzleConfig nozzle;
    public CurtainConfig? curtain;

    /// <summary>A hole that can be made into anything.</summary>
    public CellConfig()
    {
        (addition, element, obstacle, conveyor) = (new(), new(), new(), new());
        (dyeRug, roadNode, curtain) = (new(), new(), new());
    }

    public CellConfig(WqJSONObject json)
    {
        addition = json.Read("addition", static j => new AdditionConfig(j));
        element = json.Read("element", static j => new ElementConfig(j));
        obstacle = json.Read("obstacle", static j => new ObstacleConfig(j));
        conveyor = json.Read("conveyor", static j => new ConveyorConfig(j));
        dyeRug = json.Read("dyeRug", static j => new DyeRugConfig(j.i));
        roadNode = json.Read("roadNode", static j => new RoadNodeConfig(j));
        curtain = json.Read("curtain", static j => new CurtainConfig(j));
        nozzle = new(json.Get("nozzle"));

        generatorId = json.GetInt("generatorId", -1);
        isShaft = json.GetBool("isShaft", false);
        teleporterId = json.GetInt("teleId", 0);
        isFill = json.GetBool("isFill", false);
        direction = DirectionUtil.intToV2(json.GetInt("direction", 0));
        if (direction == default && json.TryGet("generatorId", out _)) direction = DirectionUtil.dirToV2(Direction.Down);
        enable = json.GetBool("enable", true);
        isExit = json.GetBool("isExit", false);
        hasJam = json.GetBool("Jam", false);
        cameraTarget = json.GetInt("cameraTarget", 0);
        cameraTargetOffset = json.GetInt("cameraTargetOffset", 0);
        cameraMoveToId = json.GetInt("cameraMoveToId", 0);
        cameraWaterLevel = json.GetInt("cameraWaterLevel", -1);
    }

    /// <summary>Only what says something is written.</summary>
    public WqJSONObject GetJsonData()
    {
        var json = WqJSONObject.CreateDict();
        Add("addition", addition?.GetJsonData());
        Add("element", element?.GetJsonData());
        Add("obstacle", obstacle?.GetJsonData());
        Add("conveyor", conveyor?.GetJsonData());
        Add("roadNode", roadNode?.GetJsonData());
        Add("dyeRug", (int?)dyeRug?.color);
        Add("curtain", curtain?.GetJsonData());
        AddMark("isShaft", isShaft);
        json.AddIfPositive("teleId", teleporterId);
        AddMark("isFill", isFill);
        json.AddIfPositive("direction", DirectionUtil.v2ToInt(direction));
        if (generatorId != -1) json.Add("generatorId", generatorId);
        if (nozzle.notNull) json.Add("nozzle", nozzle.GetJsonData());
        AddMark("isExit", isExit);
        AddMark("Jam", hasJam);
        json.AddIfPositive("cameraTarget", cameraTarget);
        if (cameraTarget > 0)
        {
            json.AddIfPositive("cameraTargetOffset", cameraTargetOffset);
            if (cameraWaterLevel >= 0) json.Add("cameraWaterLevel", cameraWaterLevel);
        }
        json.AddIfPositive("cameraMoveToId", cameraMoveToId);
        if (!enable || json.count == 0) json.Add("enable", enable);
        return json;

        void Add(string key, object? value)
        {
            if (value != null) json.Add(key, value);
        }

        void AddMark(string key, bool value)
        {
            if (value) json.Add(key, true);
        }
    }
}
