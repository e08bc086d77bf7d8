namespace Kestrane.Stage;

/// <summary>A page of the gallery that needs some time before its picture can be taken.</summary>
public interface ITakesItsTime
{
    Task GetReady();
}
