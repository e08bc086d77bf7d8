namespace Kestrane.Ombrix;

/// <summary>Explains once how to play without energy.</summary>
[Asset("liteModeEntryPopup")]
internal sealed class LiteModeEntryLayout() : NoteLayout(
    "Play on!", "ribbon", "lightStep", "Here is some light energy. Each bridge brings a little, and your real energy comes back meanwhile.",
    "Let's go!");
