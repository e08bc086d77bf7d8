namespace Kestrane.Stage;

/// <summary>A page of the gallery that has to get ready before its picture is taken.</summary>
public interface ITakesItsTime
{
    Task GetReady();
}
