namespace Brumedo.Browser.Contract;

public class Rectangle(float left, float top, float width, float height)
{
    public float Left = left;
    public float Top = top;
    public float Width = width;
    public float Height = height;

    public Rectangle(float[] points) : this(points[0], points[1], points[2], points[3])
    {
    }

    public float[] GetPoints() => [Left, Top, Width, Height];
}

public class Size(float width, float height)
{
    public float Width = width;
    public float Height = height;

    public Size(float[] points) : this(points[0], points[1])
    {
    }

    public float[] GetPoints() => [Width, Height];
}
