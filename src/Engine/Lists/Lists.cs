namespace Kestrane.Engine;

public static class Lists
{
    public static ScrollView Scroll(this Component parent, bool isHorizontal = false)
    {
        ScrollView view = parent.Add<ScrollView>("Scroll");
        view.With<Mask>();
        view.SetContent(view.Add<Rect>("Content"), isHorizontal);
        return view;
    }

    public static Pager Pages(this Component parent)
    {
        ScrollView view = parent.Scroll(isHorizontal: true);
        Pager pager = view.With<Pager>();
        pager.SetScrollView(view);
        return pager;
    }

    public static RecyclingList List(this Component parent, float gap = 0f, bool isHorizontal = false)
    {
        ScrollView view = parent.Scroll(isHorizontal);
        RecyclingList list = view.With<RecyclingList>();
        list.SetScrollView(view, gap);
        return list;
    }
}
