/*
 * Unpacks a template from one stream, front to back, in two passes. The constructor reads the type
 * names, then creates each object with its place and empty components; after that ReadMembers
 * walks the same components in the same order and fills in values and event calls. References are
 * plain numbers into _objects and _components, so both tables must be complete before the second
 * pass. Nothing in the stream can be jumped over: what can't be used is still read, then dropped.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Stage;

/// <summary>Builds a template from its packed form: first all objects and components, then what is set on them, which may refer to each other.</summary>
sealed class TemplateReader
{
    readonly AssetReader _data;
    readonly SceneObject[] _objects;

    /// <summary>Components as they are counted in the file; none where the class is missing.</summary>
    readonly Component?[][] _components;

    public static SceneObject Read(AssetReader data)
    {
        // After this all objects and components exist, but without their values. A template that
        // leads back to this one can therefore already pick a component from it.
        var reader = new TemplateReader(data);
        // Templates may refer to each other in a circle.
        Assets.Add(data.Path, reader._objects[0]);
        reader.ReadMembers();
        return reader._objects[0];
    }

    /// <summary>Finds out about the components of a template, which takes a while with the first of each type.</summary>
    public static void LearnTypes(AssetReader data)
    {
        for (var count = data.Many(); count > 0; count--)
        {
            // Passes over unknown types silently; FindType is what reports them.
            if (Type.GetType(data.Text()) is not { } type) continue;
            AuthoredMembers.Of(type);
            Calls.Of(type);
        }
    }

    TemplateReader(AssetReader data)
    {
        _data = data;
        var types = new Type?[data.Many()];
        // Each type is named once here, and components give its index. A missing one stays null,
        // which keeps the indexes right.
        for (var i = 0; i < types.Length; i++) types[i] = FindType(data.Text());
        _objects = new SceneObject[data.Many()];
        _components = new Component?[_objects.Length][];
        for (var i = 0; i < _objects.Length; i++)
        {
            var parent = data.Count();
            // Parents are numbered from 1, as 0 means none: 3 stands for _objects[2]. A parent has
            // to come before its children, since its entry is null until then.
            var o = _objects[i] = SceneObject.NewTemplate(data.Text(), parent == 0 ? null : _objects[parent - 1]);
            ReadPlace(o);
            // A component without a class keeps its empty slot, or later references would hit the
            // wrong neighbour.
            var components = _components[i] = new Component?[data.Many()];
            for (var c = 0; c < components.Length; c++)
                if (types[data.Count()] is { } type) components[c] = o.Add(type);
        }
    }

    Type? FindType(string name)
    {
        var type = Type.GetType(name) is { IsAbstract: false } known && known.IsAssignableTo(typeof(Component)) ? known : null;
        if (type == null) Log.Error($"Template {_data.Path} uses {name}, which the game lacks.");
        return type;
    }

    void ReadPlace(SceneObject o)
    {
        o.SetActive(_data.Bool());
        o.Tag = _data.Text();
        o.Layer = _data.Count();
        o.LocalPosition = _data.Vector3();
        o.LocalAngles = _data.Vector3();
        o.LocalScale = _data.Vector3();
        // The flag tells whether five vectors follow. Arguments are evaluated from left to right,
        // so their order is that of the stream.
        if (_data.Bool()) o.AddRect().Set(_data.Vector2(), _data.Vector2(), _data.Vector2(), _data.Vector2(), _data.Vector2());
    }

    void ReadMembers()
    {
        foreach (var components in _components)
            foreach (var component in components)
            {
                // Runs for null components too, because their members and calls are in the stream
                // all the same.
                ReadMembers(component);
                ReadCalls(component);
            }
    }

    void ReadCalls(Component? component)
    {
        var calls = new EventCall?[_data.Many()];
        for (var i = 0; i < calls.Length; i++)
        {
            // Read in this order: name, number of the object, place of the component, method. A
            // call whose target has no class is left out below.
            var (name, target, method) = (_data.Text(), _components[_data.Count()][_data.Count()], _data.Text());
            if (target is not null) calls[i] = new(name, target, method);
        }
        if (component is not null && calls.Length > 0) component.EventCalls = [.. calls.OfType<EventCall>()];
    }

    void ReadMembers(object? owner)
    {
        // Without an owner there are no members to find, and each value is read only to get past
        // it.
        var members = owner == null ? null : AuthoredMembers.Of(owner.GetType());
        for (var count = _data.Count(); count > 0; count--)
        {
            var name = _data.Text();
            if (members != null && members.TryFind(name, out var member)) member.Set(owner!, ReadValue(member.Type));
            else
            {
                // An unknown name is reported only for an existing owner; a missing class has had
                // its error in FindType.
                ReadValue(typeof(object));
                if (members != null) Log.Error($"Template {_data.Path} sets '{name}', which {owner!.GetType().Name} lacks.");
            }
        }
    }

    /// <summary>With <see cref="object"/> as type the value is only skipped.</summary>
    object? ReadValue(Type type)
    {
        // Lists and members nest through here. Too deep a nesting ends in an exception, not in a
        // stack overflow that kills the process.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        type = Nullable.GetUnderlyingType(type) ?? type;
        switch ((ValueTag)_data.Byte())
        {
            case ValueTag.None: return null;
            case ValueTag.Bool: return _data.Bool();
            case ValueTag.Whole: return ToWhole(_data.Long(), type);
            // The cast to object keeps the two branches apart; otherwise the float would be
            // widened and boxed as a double.
            case ValueTag.Number: return type == typeof(float) ? (float)_data.Double() : (object)_data.Double();
            case ValueTag.Text: return _data.Text();
            case ValueTag.Vector2: return _data.Vector2();
            case ValueTag.Vector3: return _data.Vector3();
            case ValueTag.Vector4: return _data.Vector4();
            case ValueTag.Color: return _data.Color();
            case ValueTag.Curve: return new Curve(_data.Array<CurveKey>()) { Before = (CurveWrap)_data.Byte(), After = (CurveWrap)_data.Byte() };
            case ValueTag.List: return ReadList(type);
            case ValueTag.Members:
                // A struct is boxed here, so its members are set on the same box that is returned.
                var part = type == typeof(object) ? null : Activator.CreateInstance(type);
                ReadMembers(part);
                return part;
            // Counted from 0, unlike the parent numbers.
            case ValueTag.Object: return _objects[_data.Count()];
            case ValueTag.Component: return _components[_data.Count()][_data.Count()];
            case ValueTag.Asset: return ReadAsset(type);
            // The length of an unknown value can't be told, so reading can't go on behind it.
            case var tag: throw new InvalidDataException($"There is no value of kind {tag}.");
        }
    }

    /// <summary>
    /// Enums need their own way, as ChangeType can't make them from a number. It throws when a
    /// value doesn't fit, such as 300 for a byte.
    /// </summary>
    static object ToWhole(long value, Type type) =>
        type == typeof(int) ? (int)value : type.IsEnum ? Enum.ToObject(type, value) : type == typeof(object) ? value : Convert.ChangeType(value, type);

    IList ReadList(Type type)
    {
        var count = _data.Many();
        // The item type steers how each value is read: int for int[], Color for List<Color>, and
        // object, which skips, for a list without a type argument.
        var item = type.IsArray ? type.GetElementType()! : type.IsGenericType ? type.GetGenericArguments()[0] : typeof(object);
        if (type.IsArray)
        {
            var array = Array.CreateInstance(item, count);
            for (var i = 0; i < count; i++) array.SetValue(ReadValue(item), i);
            return array;
        }
        // Without a length: the runtime would compile a call of its own for each type of list.
        var list = type == typeof(object) ? new List<object?>(count) : (IList)Activator.CreateInstance(type)!;
        for (var i = 0; i < count; i++) list.Add(ReadValue(item));
        return list;
    }

    object? ReadAsset(Type type)
    {
        var path = _data.Text();
        if (type == typeof(object)) return null;
        // For a component type the path names a template, and the first fitting component on its
        // top object is taken; its children aren't searched.
        if (!typeof(Component).IsAssignableFrom(type)) return Assets.Find(path, type);
        var template = Assets.Find<SceneObject>(path);
        if (template is null) return null;
        foreach (var component in template.Components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }
}
