#pragma once

// The ids by which scripts reach the members that several widget classes have. An id of one class, or of one family of
// classes, stands there.
namespace MemberId {

enum Id {
    // Content
    Value = 203,
    Title = 279,
    Checked = 369,
    Selected = 370,
    ReadOnly = 325,
    FileName = 549, // of the picked file
    Minimum = 231,  // players take it as Play
    Maximum = 232,
    Position = 485, // in a range, a sound or a film
    End = 722,      // of a range; the length of a sound or a film

    // Place and state
    Place = 251, // the edge that the argument names
    Width = 300,
    Height = 301,
    Disabled = 253,
    Hidden = 286,
    Vanish = 287,
    Draggable = 841,

    // Look
    BackColour = 263,
    TextColour = 272,
    Font = 288, // the part that the argument names: FontMember.h
    IsFilled = 432,
    BorderStyle = 340,
    BorderColour = 426,
    HasBorder = 427,
    DashStyle = 428,
    BorderWidth = 429,
    Picture = 265,
    PictureDisplay = 266, // how it fills the widget
    PictureRotation = 283,

    // The form of a text
    Alignment = 323,
    VerticalAlignment = 431,
    DecimalPlaces = 316,
    ThousandsSeparators = 337,
    HidesZero = 338,

    // Ties to other widgets and forms
    VariableName = 302,
    ReferenceVariable = 303,
    FormName = 304,
    Formula = 305,

    // The database field, also of a list's column
    DataSource = 307,
    Table = 308,
    Field = 309,
    FieldType = 310,
    FieldLength = 311,
    NeedsValue = 312,
    NeedsValueInRows = 313,
    InsertMode = 342, // how the record is saved
    FindsLastNumber = 446,

    // Lists
    ColumnLabel = 350,
    ColumnVariable = 351,
    Where = 355,

    // Methods
    Move = 306,
    RunFormulas = 343,
    Focus = 344,
    Redraw = 345,      // players take it as Replay
    RunDatabase = 346, // load, save or delete the record
    OpenPopup = 347,
    Play = 231, // ranges take it as Minimum
    Stop = 184,
    Pause = 195,
    Replay = 345, // other widgets take it as Redraw
    SavePicture = 245,
    PlayEmphasis = 564,
    StopEmphasis = 565,

    // Methods of lists
    Clear = 218,
    ClearRows = 273, // the same as Clear
    SelectedCount = 373,
    SelectedIndex = 374,
    SelectedData = 375,
    InsertRow = 378,
    DeleteRow = 379,
};

} // namespace MemberId
