using Kestrane.Ombrix;
using Kestrane.Platform;
using Microsoft.Extensions.DependencyInjection;

namespace Kestrane.Tarnhold;

/// <summary>Finds the game's features and popup predicates, and creates them with their dependencies.</summary>
internal sealed class Features
{
    private readonly ServiceProvider container;
    private readonly Type[] predicates;
    private Router? router;

    /// <param name="others">Further objects that constructors can ask for.</param>
    public Features(Managers managers, Models models, PlatformServices platform, GameConfig config, params IEnumerable<object> others)
    {
        Type[] types =
            [.. typeof(Features).Assembly.GetTypes().Concat(config.MoreFeatures).Where(type => type is { IsClass: true, IsAbstract: false })];
        Type[] features = [.. types.Where(type => type.IsAssignableTo(typeof(IFeature)))];
        predicates = [.. types.Where(type => type.IsAssignableTo(typeof(PredicateRender)))];

        var services = new ServiceCollection();
        foreach (object holder in (object[])[managers, models, platform])
        {
            foreach (PropertyInfo property in holder.GetType().GetProperties())
                Offer(property.PropertyType, property.GetValue(holder));
        }
        foreach (object other in others.Concat([managers, platform, config]))
            Offer(other.GetType(), other);

        services.AddSingleton(_ => router ?? throw new InvalidOperationException("The router comes with the scene, after the features."));
        foreach (Type type in features.Concat(predicates))
            services.AddSingleton(type);

        container = services.BuildServiceProvider(new ServiceProviderOptions { ValidateOnBuild = true });
        All = Orders.Features.Sort(
            features.Select(type => (IFeature)container.GetRequiredService(type)).OrderBy(feature => feature.GetType().Name, StringComparer.Ordinal));

        void Offer(Type type, object? instance)
        {
            if (instance == null)
                return;

            services.AddSingleton(type, instance);
            if (type.GetInterface("I" + type.Name) is { } face)
                services.AddSingleton(face, instance);
        }
    }

    /// <summary>All features, in the order of <see cref="Orders.Features"/>.</summary>
    public IReadOnlyList<IFeature> All { get; }

    public IEnumerable<object> Parts => All.SelectMany(feature => feature.Parts.Prepend(feature));

    /// <summary>Returns a feature, for classes that the feature may depend on itself.</summary>
    public T Get<T>() where T : IFeature => container.GetRequiredService<T>();

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        foreach (IFeature feature in All)
            feature.OnSceneLoaded(router);

        router.popUps.events = PopupChains.Of(predicates);
        router.popUps.predicateManager =
            new PredicateManager([.. predicates.Select(type => (PredicateRender)container.GetRequiredService(type))]);
    }
}
