/*
 * Holds a challenge's type and value, empty and 0 until set.
 */
namespace Kestrane.Tolvik;

public sealed class ChallengeData
{
    public string challenge_type = "";
    public int challenge_value;
}
