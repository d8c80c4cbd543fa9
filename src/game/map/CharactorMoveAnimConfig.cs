/*
 * Finds how a character moves by its id together with the name of an animation. Init fills a fresh
 * table in which a row stands under its walk and its run animation alike, so GetAnimItem and
 * IsMove answer for either name.
 */
using WqKit;

namespace Brisklume;

/// <summary>The ways in which each character moves, and how fast.</summary>
public sealed class CharactorMoveAnimConfig
{
    const string Reader = "[CharactorMoveAnimConfig] Init ObjectConfig";

    readonly Dictionary<(string Id, string State), CharactorMoveAnimConfigItem> _charactorAnimItems = [];

    public static CharactorMoveAnimConfig Current { get; private set; } = new();

    public static void Init()
    {
        // Has to come before the reading, as the lambda below files its rows through Current.
        Current = new();
        ConfigTable.ForEach(ConfigTable.Read("CharactorMoveAnimConfig", Reader), Reader, static (_, row) =>
        {
            var item = new CharactorMoveAnimConfigItem(row);
            // An empty name gets no entry; of two rows with the same id and animation, the later
            // one stands.
            foreach (var state in new[] { item.walkAnim, item.runAnim })
                if (state != "") Current._charactorAnimItems[(row.GetString("id", ""), state)] = item;
        });
    }

    public CharactorMoveAnimConfigItem? GetAnimItem(string id, string state) => _charactorAnimItems.GetValueOrDefault((id, state));

    /// <summary>Whether somebody who does this is on his way.</summary>
    public bool IsMove(string id, string state) => _charactorAnimItems.ContainsKey((id, state));
}

public sealed class CharactorMoveAnimConfigItem(WqJSONObject row)
{
    public string walkAnim { get; } = row.GetString("walkAnim", "");
    public string runAnim { get; } = row.GetString("runAnim", "");

    /// <summary>Units per second.</summary>
    public float walkSpeed { get; } = row.GetInt("walkSpeed", 0) / 100f;
    /// <summary>
    /// The table holds hundredths: 150 becomes 1.5, and a missing speed is 0.
    /// </summary>
    public float runSpeed { get; } = row.GetInt("runSpeed", 0) / 100f;
}
