namespace Kestrane.Engine;

public static class Lists
{
    public static ScrollView Scroll(this Component parent, bool isHorizontal = false) => throw null!;
    public static Pager Pages(this Component parent) => throw null!;
    public static RecyclingList List(this Component parent, float gap = 0f) => throw null!;
}
