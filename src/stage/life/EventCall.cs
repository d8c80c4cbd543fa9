using System.Reflection;

namespace Stage;

/// <summary>
/// An event of one component that calls a method of another, as a template says it: <c>Button: { clicked: ShopBox.Buy }</c>.
/// The method takes what the event tells, or nothing.
/// </summary>
public sealed record EventCall(string Event, Component Target, string Method)
{
    const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>The event by the name that an author writes: first letter in any case.</summary>
    public static EventInfo? FindEvent(Type type, string name) =>
        type.GetEvents(Any).FirstOrDefault(e => e.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>The method of this name that the event can call, or none.</summary>
    public static MethodInfo? FindMethod(Type type, string name, EventInfo by)
    {
        var told = by.EventHandlerType!.GetMethod("Invoke")!.GetParameters().Select(p => p.ParameterType).ToArray();
        for (; type != typeof(object); type = type.BaseType!)
            if ((type.GetMethod(name, Any, told) ?? type.GetMethod(name, Any, [])) is { } found) return found;
        return null;
    }

    internal void Connect(Component source)
    {
        if (FindEvent(source.GetType(), Event) is not { } by || FindMethod(Target.GetType(), Method, by) is not { } method)
        {
            Log.Error($"{source} cannot call {Target.GetType().Name}.{Method}.");
            return;
        }
        var handler = by.EventHandlerType!;
        var told = handler.IsGenericType ? handler.GetGenericArguments() : [];
        by.AddEventHandler(source, method.GetParameters().Length == told.Length
            ? method.CreateDelegate(handler, Target)
            : Array.Find(GetType().GetMethods(BindingFlags.Static | BindingFlags.NonPublic), m => m.Name == nameof(Ignoring) && m.GetGenericArguments().Length == told.Length)!
                .MakeGenericMethod(told).Invoke(null, [method.CreateDelegate<Action>(Target)]) as Delegate);
    }

    static Action<A> Ignoring<A>(Action call) => _ => call();
    static Action<A, B> Ignoring<A, B>(Action call) => (_, _) => call();
}
