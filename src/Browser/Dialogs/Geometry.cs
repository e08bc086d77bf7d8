/*
 * Holds positions and sizes in mutable classes, so a change through one reference is seen through
 * all others to the same object.
 */
namespace Browser.Ng.Models;

public class Rectangle(float left, float top, float width, float height)
{
    public float Left = left;
    public float Top = top;
    public float Width = width;
    public float Height = height;
}

public class Size(float width, float height)
{
    public float Width = width;
    public float Height = height;
}
