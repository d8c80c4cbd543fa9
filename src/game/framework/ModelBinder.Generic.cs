/*
 * Keeps callbacks under keys and passes messages to those bound to a key. Bind joins a callback to
 * the delegate stored for its key, Unbind takes it out again, and Invoke in the sealed binders
 * looks the delegate up with Find and hands it to Tell. The tables are static in a generic class,
 * so each combination of key type and callback type has its own pair, shared by all callers that
 * use it.
 */
namespace WqKit;

/// <summary>Whether a type of keys is an enumeration, which should rather be given as numbers.</summary>
public abstract class EnumChecker<KeyType>
{
    protected static readonly bool isEnum = typeof(KeyType).IsEnum;

    /// <summary>
    /// Only logs: the caller goes on and uses the enum key all the same.
    /// </summary>
    public static void LogErrorIfIsEnum(KeyType key)
    {
        if (isEnum) WqDebug.LogError("Dorvek错误：不要使用枚举作为Key，请将其转化为 int：" + key);
    }
}

/// <summary>Callbacks under keys of any type; the binders below add up to four messages.</summary>
public abstract class BinderTables<KeyType, TCallback> : EnumChecker<KeyType> where KeyType : notnull where TCallback : Delegate
{
    static readonly Dictionary<KeyType, TCallback> _listeners = [];
    /// <summary>
    /// Apart from the table above: a callback bound under an enum key of value 3 lies in
    /// _listeners, and Invoke(3) looks only here and misses it. Bind and Invoke must use the same
    /// form of key.
    /// </summary>
    static readonly Dictionary<int, TCallback> _enumListeners = [];

    /// <summary>
    /// Runs once per closed type, before its tables are first used, so only binders in use are
    /// cleared on a reset.
    /// </summary>
    static BinderTables() => Runner.Resetting += static () =>
    {
        _listeners.Clear();
        _enumListeners.Clear();
    };

    public static void Bind(KeyType key, TCallback callback)
    {
        LogErrorIfIsEnum(key);
        Add(_listeners, key, callback);
    }

    public static void Unbind(KeyType key, TCallback callback)
    {
        LogErrorIfIsEnum(key);
        Remove(_listeners, key, callback);
    }

    public static void Bind(int key, TCallback callback) => Add(_enumListeners, key, callback);
    public static void Unbind(int key, TCallback callback) => Remove(_enumListeners, key, callback);

    protected static TCallback? Find(KeyType key)
    {
        LogErrorIfIsEnum(key);
        return _listeners.GetValueOrDefault(key);
    }

    protected static TCallback? Find(int key) => _enumListeners.GetValueOrDefault(key);

    /// <summary>
    /// Combine with null gives the callback itself, so a first binding needs no case of its own.
    /// Binding twice stores it twice.
    /// </summary>
    static void Add<T>(Dictionary<T, TCallback> table, T key, TCallback callback) where T : notnull =>
        table[key] = (TCallback)Delegate.Combine(table.GetValueOrDefault(key), callback);

    static void Remove<T>(Dictionary<T, TCallback> table, T key, TCallback callback) where T : notnull
    {
        if (!table.TryGetValue(key, out var list)) return;
        // Takes out the last matching entry only; null means none is left, and the key goes too.
        if (Delegate.Remove(list, callback) is { } left) table[key] = (TCallback)left;
        else table.Remove(key);
    }
}

public sealed class ModelBinder<KeyType> : BinderTables<KeyType, Action> where KeyType : notnull
{
    public static void Invoke(KeyType key) => Find(key).Tell();
    public static void Invoke(int key) => Find(key).Tell();
}

/// <summary>
/// The message type is part of the binder: Invoke on ModelBinder&lt;string&gt; doesn't reach what
/// was bound on ModelBinder&lt;string, int&gt;.
/// </summary>
public sealed class ModelBinder<KeyType, Msg> : BinderTables<KeyType, Action<Msg>> where KeyType : notnull
{
    public static void Invoke(KeyType key, Msg a) => Find(key).Tell(a);
    public static void Invoke(int key, Msg a) => Find(key).Tell(a);
}

public sealed class ModelBinder<KeyType, Msg1, Msg2> : BinderTables<KeyType, Action<Msg1, Msg2>> where KeyType : notnull
{
    public static void Invoke(KeyType key, Msg1 a, Msg2 b) => Find(key).Tell(a, b);
    public static void Invoke(int key, Msg1 a, Msg2 b) => Find(key).Tell(a, b);
}

public sealed class ModelBinder<KeyType, Msg1, Msg2, Msg3> : BinderTables<KeyType, Action<Msg1, Msg2, Msg3>> where KeyType : notnull
{
    public static void Invoke(KeyType key, Msg1 a, Msg2 b, Msg3 c) => Find(key).Tell(a, b, c);
    public static void Invoke(int key, Msg1 a, Msg2 b, Msg3 c) => Find(key).Tell(a, b, c);
}

public sealed class ModelBinder<KeyType, Msg1, Msg2, Msg3, Msg4> : BinderTables<KeyType, Action<Msg1, Msg2, Msg3, Msg4>> where KeyType : notnull
{
    public static void Invoke(KeyType key, Msg1 a, Msg2 b, Msg3 c, Msg4 d) => Find(key).Tell(a, b, c, d);
    public static void Invoke(int key, Msg1 a, Msg2 b, Msg3 c, Msg4 d) => Find(key).Tell(a, b, c, d);
}
