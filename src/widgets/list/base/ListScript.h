#pragma once

// The ids of script members that only lists have; the others are in engine/widget/MemberId.h.
namespace ListMember {

enum Id {
    RowCount = 202,
    DisplayValue = 848,
    CellBackColour = 113,
    CellTextColour = 288,
    MultiSelect = 360,
    CheckBoxes = 361,
    GridLines = 363,
    HideProgress = 365,
    SortsByHeader = 383,
    GroupBy = 356,
    OrderBy = 357,

    // Of the column that the argument names
    ColumnAlignment = 280,
    DisplayKind = 352,
    DisplayFormat = 353,
    HidesRepeated = 354,
    IsLoadField = 412,

    // Methods
    BeginSearch = 371,
    EndSearch = 372,
    SelectedColumn = 376,
    InsertColumn = 380,
    ColumnNumber = 381,
};

} // namespace ListMember

// The constants that scripts hand to these members.
namespace ListConstant {

enum Value {
    AlignLeft = 1143, // centre and right follow
    SelectedRow = 1160,
    CheckedRows = 1161,
    AllSelectedRows = 1162,
    LoadFields = 1163,
};

} // namespace ListConstant
