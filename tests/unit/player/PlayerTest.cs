/*
 * Sets up the world the player tests run in. The constructor writes six small config tables, opens
 * them and lets the config classes load them, all with the clock at a fixed noon. Tests then get a
 * player either through the game manager, which works from a save file on disk, or straight from
 * JSON. The other helpers turn players into text that can be compared and count property
 * notifications.
 */
using Brisklume;
using StartupTests;
using WqKit;

namespace PlayerTests;

/// <summary>Base of tests about the player: a few small tables, and a clock that is set by hand.</summary>
public abstract class PlayerTest : ConfigTest
{
    protected static readonly DateTimeOffset Noon = new(2024, 5, 4, 12, 0, 0, TimeSpan.FromHours(2));
    /// <summary>
    /// The clock gets a function that returns this same instant until the next assignment, so time
    /// stands still between steps.
    /// </summary>
    protected static DateTimeOffset Now { set => Clock.Wall = () => value; }

    protected PlayerTest()
    {
        Now = Noon;
        Write(0,
            ("TaskConfig", """
                {"x":{"T_Sweep":{"active":[],"star":1,"buildTime":0},"T_Paint":{"active":["T_Sweep"],"star":2,"buildTime":600},
                "T_AtticSailToIsland":{"active":["T_Sweep","T_Paint"],"star":3},"T_Old":{"active":["Obsolete"]},
                "T_BedroomCleanWishtree":{"active":["T_AtticSailToIsland"]}}}
                """),
            ("SkinGroupConfig", """{"x":{"Hall":{"skinIds":["Sofa","Lamp"],"index":[1,4,5],"mutex":[]}}}"""),
            ("SkinConfig", """
                {"x":{"1":{"id":"Sofa","index":1},"2":{"id":"Sofa","index":2,"unlockByVisit":1},"3":{"id":"Sofa","index":3,"unlockByVisit":1},
                "4":{"id":"Lamp","index":1},"5":{"id":"Lamp","index":2,"unlockByVisit":1},"6":{"id":"Door","index":1}}}
                """),
            ("PropConf", """{"x":{"a":{"id":1,"type":1,"initNum":3},"b":{"id":1,"type":2,"initNum":2},"c":{"id":2,"type":2,"initNum":9}}}"""),
            ("AreaConfig", """{"x":{"Door":{"order":1},"Hall":{"order":2,"active":"T_Sweep"},"Attic":{"order":3,"active":"T_Paint"}}}"""),
            ("WishingTreeConf", """{"x":{"1":{"MaxTaps":"50","TreeVersion":1,"TapsPerRibbon":5},"2":{"MaxTaps":"200","TreeVersion":2,"TapsPerRibbon":10}}}"""));
        // Null means the tables opened. This must come before the Init calls, which load from
        // them.
        Assert.Null(Config.OpenPacks());
        TaskConfig.Init();
        SkinConfig.Init();
        PropConfig.Init();
        AreaConfig.Init();
        HouseWishTreeConfig.Current.Init();
        CommonConfig.initCash = 500;
        // Drops what the loading reported, so that a test counts its own errors.
        Errors.Clear();
    }

    /// <summary>Other tables in place of the small ones.</summary>
    protected static void Reload(params (string Name, string Json)[] tables)
    {
        // No Init is called here; a class that should take up the new tables needs its own Init
        // afterwards.
        Write(0, tables);
        Assert.Null(Config.OpenPacks());
    }

    /// <summary>This device's player.</summary>
    protected static UserModel NewPlayer(string? save = null)
    {
        // With null no file is written, so the player comes from whatever save an earlier one left
        // behind, as after a restart.
        if (save != null) File.WriteAllBytes(SaveFile, WqXXTea.Encrypt(save, "b7Rk2mXq9L"));
        Directory.CreateDirectory(Folders.Data);
        GameManager.Instance!.InitUser();
        return GameManager.Instance.User!;
    }

    static string SaveFile => Path.Combine(Folders.Data, "user.db");

    protected static UserModel Read(string json, bool currUser = false) => UserModel.Create(currUser, Json(json), UserDataDeserializeType.Local);

    protected static WqJSONObject Json(string text) => WqJSON.Deserialize(text, true)!;

    protected static string Text(UserModel user, UserDataSerializeType type = UserDataSerializeType.Local) => WqJSON.Serialize(user.SerializeToJson(type), false);

    /// <summary>How often a property is told from here on.</summary>
    protected static Func<int> Count(ModelPropKey key)
    {
        // Both lambdas share this variable, so the returned function gives the number at the time
        // it is called.
        var count = 0;
        ModelBinder.BindProp(key.ToString(), _ => count++);
        return () => count;
    }
}
