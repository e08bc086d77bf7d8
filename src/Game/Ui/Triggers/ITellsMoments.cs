namespace Kestrane.Tarnhold;

/// <summary>A feature that popups may follow. It only tells its moments; which popups come is up to their predicates.</summary>
public interface ITellsMoments
{
    event Action<Moment>? OnMoment;
}
