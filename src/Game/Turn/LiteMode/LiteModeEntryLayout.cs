namespace Kestrane.Ombrix;

/// <summary>Explains once how to play without energy.</summary>
[Asset("liteModeEntryPopup")]
internal sealed class LiteModeEntryLayout() : NoteLayout(
    "Play on!", "ribbon", "lightStep", "Here are some light steps. Each bridge brings a little, and your energy comes back meanwhile.", "Let's go!");
