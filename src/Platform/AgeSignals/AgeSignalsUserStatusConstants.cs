namespace Kestrane.Platform;

public static class AgeSignalsUserStatusConstants
{
    public const int Verified = 0;
    public const int Supervised = 1;
    public const int SupervisedApprovalPending = 2;
    public const int SupervisedApprovalDenied = 3;
    public const int Unknown = 4;
    public const int Declared = 5;
}
