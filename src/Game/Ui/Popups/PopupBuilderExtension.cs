namespace Kestrane.Ombrix;

public static class PopupBuilderExtension
{
    public static PopupBuilder Builder(this PopUp popup) => new(popup);
}
