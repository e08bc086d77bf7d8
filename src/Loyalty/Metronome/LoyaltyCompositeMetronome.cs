using Jorn.Metronome;

namespace Brumedo.Loyalty.Metronome;

/// <summary>Passes each report to several metronomes. They must be added before the first report.</summary>
internal sealed class LoyaltyCompositeMetronome : IMetronome
{
    private readonly List<IMetronome> metronomes = [];

    public void AddMetronome(IMetronome metronome) => metronomes.Add(metronome);
    public void Publish(IMetronomeEvent e) => metronomes.ForEach(metronome => metronome.Publish(e));
}
