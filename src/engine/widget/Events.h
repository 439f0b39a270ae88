#pragma once

// The numbers by which files and scripts know what has happened.

// A widget's script answers these events in "<script index>_<id>", such as "7_53".
namespace WidgetEvent {

enum Id {
    QuizAnswered = 28,
    FirstRowReached = 47, // by scrolling
    LastRowReached = 48,
    PageCalledForm = 49, // the script of a web page
    LongPressed = 50,
    SelectionChanged = 52,
    Click = 53,
    DoubleClick = 54,
    FocusGained = 55,
    FocusLost = 56,
    NextWidget = 64,  // the user asks to move the focus on
    PageChanged = 67, // of a tab view
    Expanded = 76,
    Collapsed = 77,
    WebPageLoaded = 79,
    ListLoaded = 80,
    PopupEnded = 81,
    SelectionEnded = 83, // follows the change of the selection
    PopupRowChosen = 85, // before the row's values are written
    RowChecked = 91,     // the row's check box was tapped
    AddressFound = 95,
    ValueChanged = 98,
    SpeechRecognized = 1501,
    TranslationStarted = 1502,
    TranslationReceived = 1503,
    SpeakingStarted = 1504,
    SpeakingEnded = 1505,
    CodeScanned = 1506,
    ReceiveEnded = 1511,
    SendEnded = 1513,
    ConnectEnded = 1515,
    PlaybackEnded = 1516,
    PaymentSucceeded = 1517,
    PaymentFailed = 1518,
    AnimationEnded = 1519, // an animation that the widget has started
    CourseEnded = 1520,
    CourseStepEnded = 1521,
    MapLoaded = 1522,
    BillingKeyIssued = 1523,
    BillingKeyFailed = 1524,
    BillingPaymentSucceeded = 1525,
    BillingPaymentFailed = 1526,
    MarkerClicked = 1527,
    AdLoaded = 1528,
    AdFailed = 1529,
    ScheduleClicked = 1530,
    LoginSucceeded = 1531,
    LoginFailed = 1532,
    BoardPageChanged = 1533,
    ChatRoomExists = 1537,
    ChatRoomCreated = 1538,
    ChatRoomFailed = 1539,
    MapDragged = 1540,
    MapPinched = 1541,
    TimerEnded = 1542, // of a clock
    LocationPermissionChanged = 1543,
    RuleChecked = 1544, // an input's text has been held against its rule
};

} // namespace WidgetEvent

// A form's script answers these events in "IM<id>", such as "IM34", whichever widget raises them.
namespace FormEvent {

enum Id {
    Open = 34,
    Close = 35,
    AnimationEnded = 36,
    Timer = 39,
    Save = 40,        // a save button has done its work, or has failed
    SaveEnded = 41,   // the record is saved or deleted, and still on the screen
    SearchEnded = 42, // a record has been loaded, or a query has run
    PageTouched = 44, // no widget has taken the touch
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

// The scripts outside forms, the global one and those of services, answer these events in "IM<id>".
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
    MoreRows = 12,
    AutomaticStart = 15,
};

} // namespace RequestCause
