namespace Kestrane.Ombrix;

[Asset("Pages/Fox")]
internal sealed class FoxPageLayout() : CharacterPageLayout("Characters/Fox", Paint.Blue);

[Asset("Pages/Bear")]
internal sealed class BearPageLayout() : CharacterPageLayout("Characters/Bear", Paint.Red);

[Asset("Pages/Rabbit")]
internal sealed class RabbitPageLayout() : CharacterPageLayout("Characters/Rabbit", Paint.Purple);

[Asset("Pages/Panda")]
internal sealed class PandaPageLayout() : CharacterPageLayout("Characters/Panda", Paint.Leaf);

[Asset("Pages/Cat")]
internal sealed class CatPageLayout() : CharacterPageLayout("Characters/Cat", Paint.Orange);

[Asset("Pages/Raccoon")]
internal sealed class RaccoonPageLayout() : CharacterPageLayout("Characters/Raccoon", Paint.Teal);

[Asset("Pages/Lion")]
internal sealed class LionPageLayout() : CharacterPageLayout("Characters/Lion", Paint.Navy);

[Asset("Pages/Pig")]
internal sealed class PigPageLayout() : CharacterPageLayout("Characters/Pig", Paint.Sky);

[Asset("Pages/Frog")]
internal sealed class FrogPageLayout() : CharacterPageLayout("Characters/Frog", Paint.Yellow);
