/*
 * Discards all text, for use where a target is required.
 */
namespace Vantry;

public sealed class NullTarget : Target
{
    public override void Write(string content) { }
}
