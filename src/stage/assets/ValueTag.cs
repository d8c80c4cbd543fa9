namespace Stage;

/// <summary>In front of each value of a template: what follows.</summary>
public enum ValueTag : byte
{
    None,
    Bool,
    /// <summary>Whole numbers of any size, and enums.</summary>
    Whole,
    Number,
    Text,
    Vector2,
    Vector3,
    Vector4,
    Color,
    Curve,
    List,
    /// <summary>Named members of a plain class or struct.</summary>
    Members,
    /// <summary>An object of the same template, by its number.</summary>
    Object,
    /// <summary>A component of the same template: number of its object, and place among the object's components.</summary>
    Component,
    /// <summary>An asset by its path; which kind, the member's type tells.</summary>
    Asset,
}
