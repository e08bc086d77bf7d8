namespace Jorn.Containers;

/// <summary>Registrations that belong together.</summary>
public interface IModule
{
    void Load(IContainerBuilder builder);
}
