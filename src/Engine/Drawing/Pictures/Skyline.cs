namespace Kestrane.Engine;

/// <summary>Packs rectangles into a larger one, each as far up as it goes, so that the free room stays in one piece.</summary>
internal sealed class Skyline(int width, int height)
{
    /// <summary>Where the free room begins, from left to right: each step reaches to the next one.</summary>
    private readonly List<(int X, int Y)> steps = [(0, 0)];

    public void Clear()
    {
        steps.Clear();
        steps.Add((0, 0));
    }

    /// <summary>Finds a place for a rectangle. False if there is no room for it.</summary>
    public bool Place(int itsWidth, int itsHeight, out int x, out int y)
    {
        (x, y) = (0, int.MaxValue);
        for (int i = 0; i < steps.Count && steps[i].X + itsWidth <= width; i++)
        {
            int top = 0;
            for (int j = i; j < steps.Count && steps[j].X < steps[i].X + itsWidth; j++)
                top = Math.Max(top, steps[j].Y);
            if (top < y)
                (x, y) = (steps[i].X, top);
        }

        if (y > height - itsHeight)
            return false;

        Cover(x, x + itsWidth, y + itsHeight);
        return true;
    }

    private void Cover(int left, int right, int bottom)
    {
        int first = steps.FindIndex(step => step.X == left);
        int last = steps.FindLastIndex(step => step.X < right);
        int heightAfter = steps[last].Y;
        bool endsBetweenSteps = right < width && (last + 1 == steps.Count || steps[last + 1].X > right);
        steps.RemoveRange(first, last - first + 1);
        steps.Insert(first, (left, bottom));
        if (endsBetweenSteps)
            steps.Insert(first + 1, (right, heightAfter));
    }
}
