namespace Kestrane.Ombrix;

[Asset("Characters/Fox")]
internal sealed class FoxLayout() : AnimalLayout(Animals.Fox());

[Asset("Characters/Bear")]
internal sealed class BearLayout() : AnimalLayout(Animals.Bear());

[Asset("Characters/Rabbit")]
internal sealed class RabbitLayout() : AnimalLayout(Animals.Rabbit());

[Asset("Characters/Panda")]
internal sealed class PandaLayout() : AnimalLayout(Animals.Panda());

[Asset("Characters/Cat")]
internal sealed class CatLayout() : AnimalLayout(Animals.Cat());

[Asset("Characters/Raccoon")]
internal sealed class RaccoonLayout() : AnimalLayout(Animals.Raccoon());

[Asset("Characters/Lion")]
internal sealed class LionLayout() : AnimalLayout(Animals.Lion());

[Asset("Characters/Pig")]
internal sealed class PigLayout() : AnimalLayout(Animals.Pig());

[Asset("Characters/Frog")]
internal sealed class FrogLayout() : AnimalLayout(Animals.Frog());
