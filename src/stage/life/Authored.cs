using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Stage;

/// <summary>
/// Marks what templates may set and what a clone takes over: a private field, a property, or a plain class or struct
/// whose own public fields are copied one by one. Public fields of a component need no mark, as long as a template could say
/// what is in them; others, such as a dictionary, belong to each object alone.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Marks a public field that belongs to the running object alone: no template sets it, no clone takes it over.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RuntimeAttribute : Attribute;

/// <summary>The members of a type that templates set and clones take over.</summary>
public sealed class AuthoredMembers
{
    static readonly ConcurrentDictionary<Type, AuthoredMembers> Known = new();

    public readonly record struct Member(string Name, Type Type, FieldInfo? Field, PropertyInfo? Property)
    {
        public object? Get(object owner) => Field != null ? Field.GetValue(owner) : Property!.GetValue(owner);

        public void Set(object owner, object? value)
        {
            if (Field != null) Field.SetValue(owner, value);
            else Property!.SetValue(owner, value);
        }
    }

    public IReadOnlyList<Member> All => _members;

    readonly Member[] _members;
    readonly Dictionary<string, Member> _byName = new(StringComparer.OrdinalIgnoreCase);

    public static AuthoredMembers Of(Type type) => Known.GetOrAdd(type, static t => new AuthoredMembers(t));

    /// <summary>Finds a member by the name that an author writes: first letter in any case, without a leading underscore.</summary>
    public bool TryFind(string name, out Member member) => _byName.TryGetValue(name, out member);

    AuthoredMembers(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var members = new List<Member>();
        for (var t = type; t != null && t != typeof(object) && t != typeof(StageObject); t = t.BaseType)
        {
            foreach (var field in t.GetFields(own))
                if (!field.IsInitOnly && !typeof(Delegate).IsAssignableFrom(field.FieldType) &&
                    (field.IsDefined(typeof(AuthoredAttribute)) || field.IsPublic && !field.IsDefined(typeof(RuntimeAttribute)) && CanBeWritten(field.FieldType)))
                    members.Add(new(field.Name.TrimStart('_'), field.FieldType, field, null));
            foreach (var property in t.GetProperties(own))
                if (property.IsDefined(typeof(AuthoredAttribute)))
                    members.Add(new(property.Name, property.PropertyType, null, property));
        }
        // A property's setter may look at the fields, so these are always set first.
        _members = [.. members.OrderBy(static m => m.Field == null)];
        foreach (var member in _members) _byName.TryAdd(member.Name, member);
    }

    static bool CanBeWritten(Type type)
    {
        if (type.IsArray) return CanBeWritten(type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)) return CanBeWritten(type.GetGenericArguments()[0]);
        return type.IsValueType || type == typeof(string) || type.IsAssignableTo(typeof(Asset)) || type.IsAssignableTo(typeof(StageObject))
            || type.IsDefined(typeof(AuthoredAttribute));
    }

    /// <summary>Copies every member; what points into the tree being copied then points to the copy.</summary>
    internal void Copy(object from, object to)
    {
        foreach (var member in _members) member.Set(to, CopyValue(member.Get(from)));
    }

    static object? CopyValue(object? value)
    {
        switch (value)
        {
            case null or string or Asset: return value;
            case StageObject part: return part.Twin ?? part;
            case Array { Rank: 1 } array:
                var newArray = (Array)array.Clone();
                if (NeedsCopy(array.GetType().GetElementType()!))
                    for (var i = 0; i < newArray.Length; i++) newArray.SetValue(CopyValue(newArray.GetValue(i)), i);
                return newArray;
            case IList list when value.GetType().IsGenericType && value.GetType().GetGenericTypeDefinition() == typeof(List<>):
                var newList = (IList)Activator.CreateInstance(value.GetType())!;
                foreach (var item in list) newList.Add(CopyValue(item));
                return newList;
        }
        var type = value.GetType();
        if (References(type) is { } references)
        {
            // A struct comes in a box of its own, which can be changed in place.
            foreach (var field in references) field.SetValue(value, CopyValue(field.GetValue(value)));
            return value;
        }
        var copy = Activator.CreateInstance(type)!;
        Of(type).Copy(value, copy);
        return copy;
    }

    static readonly ConcurrentDictionary<Type, FieldInfo[]?> Plain = new();

    /// <summary>The fields through which a plain struct refers to something; most have none. Null for what is copied member by member.</summary>
    static FieldInfo[]? References(Type type) => Plain.GetOrAdd(type, static t =>
        t.IsDefined(typeof(AuthoredAttribute)) ? null
        : !t.IsValueType || t.IsPrimitive || t.IsEnum ? []
        : [.. t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(f => NeedsCopy(f.FieldType))]);

    static bool NeedsCopy(Type type) => type.IsValueType ? References(type) is not { Length: 0 } : type != typeof(string);
}
