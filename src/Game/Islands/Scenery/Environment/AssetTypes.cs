namespace Kestrane.Ombrix;

/// <summary>The kind of a piece of scenery: a picture, an object in the world, or a light for the sky.</summary>
public enum AssetTypes { Sprite = 0, SceneObject = 1, Material = 2 }
