/*
 * Names three ways to round; an unset value means UP.
 */
namespace Kestrane.Rules;

public enum FLOAT_ROUNDING_TYPE
{
    UP,
    DOWN,
    CLOSEST
}
