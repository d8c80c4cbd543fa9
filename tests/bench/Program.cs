using System.Reflection;
using Brisklume.Desktop;

// Prints every figure that the game has to reach, or those whose methods or classes contain one of the arguments in their names.
#if DEBUG
Console.WriteLine("This is a debug build, which is slower: dotnet run -c Release --project tests/bench");
#endif
if (args is ["levels" or "players", .. var rest])
{
    Assets.MountContent();
    if (args[0] == "levels") LevelJudge.Run(rest);
    else HonestPlayers.Run(rest);
    return;
}
using var display = VirtualDisplay.StartIfNeeded();
Assets.MountContent();
foreach (var method in typeof(Figures).Assembly.GetTypes()
    .SelectMany(t => t.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
    .Where(m => m.IsDefined(typeof(FigureAttribute)))
    .Where(m => args.Length == 0 || args.Any(a => $"{m.DeclaringType!.Name}.{m.Name}".Contains(a, StringComparison.OrdinalIgnoreCase))))
{
    Runner.Reset();
    method.Invoke(null, []);
}
