namespace Kestrane.Engine;

public enum JointMotion { Locked, Limited, Free }
