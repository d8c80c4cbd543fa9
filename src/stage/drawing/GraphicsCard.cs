namespace Stage;

/// <summary>What the graphics card is and can do.</summary>
/// <param name="Api">By which way it is spoken to, and its version.</param>
/// <param name="Memory">In MB; 0 where the driver does not tell.</param>
/// <param name="ShaderLevel">The version of its shading language, as in 460.</param>
/// <param name="Formats">The numbers of all packed formats of textures that it reads, smallest first.</param>
public sealed record GraphicsCard(string Name, string Api, int Memory, int LargestTexture, int ShaderLevel, IReadOnlyList<int> Formats)
{
    /// <summary>The one that draws the window. Without a window nothing is known of any.</summary>
    public static GraphicsCard Current { get; set; } = new("", "", 0, 0, 0, []);
}
