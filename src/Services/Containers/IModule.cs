namespace Jorn.Containers;

/// <summary>Registers several types that belong together.</summary>
public interface IModule
{
    void Load(IContainerBuilder builder);
}
