#pragma once

// What action buttons do. Types without a name here only raise their event.
namespace ActionType {

enum Type {
    Plain = 1,
    Close = 2,
    New = 3,
    Save = 4,
    Delete = 5,
    Previous = 6,
    Next = 7,
    Search = 8,
    ChartScreen = 9,
    ExportCsv = 10,
    SaveAndClose = 15,
    OpenForm = 16,
    CloseUnasked = 17,
    DrawChart = 18,
    Filter = 19,
    FilterToo = 20,
    ImportCsv = 25,
    Map = 40,
    InputLink = 41,
    ReadCode = 42,
    Camera = 43,
    TalkMessage = 52,
    RunAtom = 53,
    CourseStudy = 54,
    OpenUrl = 55,
    Share = 56,
    PostalCode = 59,
    Contact = 60,
};

} // namespace ActionType
