namespace Kestrane.Ombrix;

/// <summary>What a piece of scenery is: a picture, something that stands in the world, or a light for the sky.</summary>
public enum AssetTypes { Sprite = 0, SceneObject = 1, Material = 2 }
