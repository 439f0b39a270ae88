#pragma once

// The numbers by which files and scripts know what has happened.

// A widget's script answers them in "<script index>_<id>", such as "7_53".
namespace WidgetEvent {

enum Id {
    LongPressed = 50,
    SelectionChanged = 52,
    Click = 53,
    FocusGained = 55,
    FocusLost = 56,
    NextWidget = 64, // the user asks to move the focus on
    PageChanged = 67,
    PopupEnded = 81,
    PopupRowChosen = 85, // before the row's values are written
    ValueChanged = 98,
    AnimationEnded = 1519, // one that the widget has started
    RuleChecked = 1544,    // an input's text has been held against its rule
};

} // namespace WidgetEvent

// A form's script answers them in "IM<id>", such as "IM34", whichever widget raises them.
namespace FormEvent {

enum Id {
    Open = 34,
    Close = 35,
    AnimationEnded = 36,
    Timer = 39,
    Save = 40,        // a save button has done its work, or has failed
    SaveEnded = 41,   // the record is saved or deleted, and still on the screen
    SearchEnded = 42, // a record has been loaded, or a query has run
    PageTouched = 44, // and no widget has taken the touch
    GyroTurned = 45,
    Dropped = 46,   // one widget on another
    ReadEnded = 68, // the form is read; it opens later
    ChildClosed = 86,
    OrientationChanged = 87,
    Stepped = 88,    // the step counter has counted one
    InputEnded = 96, // a value has come from a device or a service
    NetworkChanged = 97,
};

constexpr bool contains(int id)
{
    return (id >= Open && id <= Dropped) || id == ReadEnded || id == ChildClosed || id == OrientationChanged ||
           id == Stepped || id == InputEnded || id == NetworkChanged;
}

} // namespace FormEvent

// The scripts outside forms, the global one and those of services, answer them in "IM<id>".
namespace AppEvent {

enum Id {
    LoggedIn = 31,
    ServiceStarted = 1534,
    ServiceStopped = 1535,
    PositionChanged = 1545,
};

} // namespace AppEvent

// The steps without a script that `processEvent()` runs around the handler of an event.
namespace Processing {

enum Phase { Before = 0, After = 1 };

constexpr int Cancelled = -1; // the answer of steps that stop the event

} // namespace Processing

// The cause under which requests to the database are logged: `CAtom::occurEvent()`, `CAtom::getEventString()`.
namespace RequestCause {

enum Kind {
    Click = 0,
    Edit = 1,   // has no text in the log
    Lookup = 9, // of a record by its key, or of the last number
    AutomaticStart = 15,
};

} // namespace RequestCause
