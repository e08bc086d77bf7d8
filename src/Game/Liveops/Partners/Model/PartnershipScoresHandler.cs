namespace Kestrane.Tolvik;

/// <summary>The player's partners, in the order in which they joined, and the progress of each house.</summary>
public sealed class PartnershipScoresHandler
{
    private readonly Dictionary<string, PartnershipScore> partnershipScores = [];

    /// <summary>The partners' new scores that the player hasn't seen yet.</summary>
    private readonly Dictionary<string, int> pendingPartnerScoreUpdates = [];
    private readonly List<string> partnerUserIds = [];

    public PartnershipScoresHandler(PartnershipScoreEventState? known)
    {
        foreach (string id in known?.partner_user_ids ?? [])
            AddPartner(id);
        Update(known?.partnership_scores ?? []);
    }

    public IReadOnlyList<string> PartnerUserIds => partnerUserIds;

    /// <summary>False when they are already partners.</summary>
    public bool AddPartner(string id)
    {
        if (!partnershipScores.TryAdd(id, new PartnershipScore(0, 0)))
            return false;

        partnerUserIds.Add(id);
        return true;
    }

    /// <summary>Takes over the server's scores.</summary>
    public void Update(IReadOnlyDictionary<string, PartnershipScoreStatus> statuses)
    {
        foreach ((string id, PartnershipScoreStatus status) in statuses)
        {
            AddPartner(id);
            SetPendingUpdate(id, status.currentPartnerScore);
            Set(id, new PartnershipScore(status.userScore, status.lastSeenPartnerScore));
        }
    }

    public PartnershipScore? GetPartnershipScore(string id) => partnershipScores.GetValueOrDefault(id);

    /// <summary>Sets a score, and removes a pending update that it includes.</summary>
    public void Set(string id, PartnershipScore score)
    {
        partnershipScores[id] = score;
        if (GetPendingUpdate(id) <= score.PartnerScore)
            pendingPartnerScoreUpdates.Remove(id);
    }

    /// <summary>Returns the partner's new score that the player hasn't seen yet; -1 when there is none.</summary>
    public int GetPendingUpdate(string id) => pendingPartnerScoreUpdates.GetValueOrDefault(id, -1);

    /// <summary>Remembers a partner's new score, if it is higher than the known one.</summary>
    public void SetPendingUpdate(string id, int score)
    {
        if (score > Math.Max(GetPendingUpdate(id), partnershipScores.GetValueOrDefault(id)?.PartnerScore ?? 0))
            pendingPartnerScoreUpdates[id] = score;
    }
}
