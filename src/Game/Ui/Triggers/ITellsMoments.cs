namespace Kestrane.Tarnhold;

/// <summary>A feature that popups can follow. It only raises its events; the predicates decide which popups open.</summary>
public interface ITellsMoments
{
    event Action<Moment>? OnMoment;
}
