namespace Kestrane.Engine;

public sealed class Slider : Component, IPressTarget, IDragTarget
{
    /// <summary>From 0 to 1. Setting it raises <see cref="OnChange"/> too.</summary>
    public float Value
    {
        get;
        set
        {
            float inside = Math.Clamp(value, 0f, 1f);
            if (field == inside)
                return;

            field = inside;
            PlaceKnob();
            OnChange.Raise(inside);
        }
    }

    public SceneEvent<float> OnChange { get; } = new();
    public Rect? Knob { get; private set; }

    public void Press(Vector2 windowPoint) => Follow(windowPoint);
    public void Release(Vector2 windowPoint) { }
    public void Drag(Vector2 movement) => Follow(Host.Input.Pointer.Position);
    public void Drop() { }

    internal void SetKnob(Rect newKnob)
    {
        Knob = newKnob;
        PlaceKnob();
    }

    /// <summary>At both ends the knob stays on the track.</summary>
    private void PlaceKnob() => Knob?.Hang(new Vector2(Value, 0.5f), Vector2.Zero);

    private void Follow(Vector2 windowPoint)
    {
        if (!IsEnabled || Rect.FindPoint(windowPoint) is not Vector2 point)
            return;

        float half = (Knob?.Size.X ?? 0f) / 2f;
        float way = Rect.Size.X - 2f * half;
        if (way > 0f)
            Value = (point.X - Rect.Min.X - half) / way;
    }
}
