#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/list/.
namespace sample {

// A column of a list.
struct BrowseAtom : Object
{
    enum Alignment { Left, Centre, Right };
    enum Flag : unsigned {
        LoadField = 1u << 8,
        Summed = 1u << 9,
        Parent = 1u << 10,
        Child = 1u << 11,
        HidesRepeated = 1u << 14,
    };

    int classId() const override { return 118; }
    void write(Archive &archive) const override;

    QString label;
    int order = 0;
    QString userType; // how a grid merges its header
    QString name;     // for scripts and other widgets
    QString display;
    int dbIndex = 0;
    QString table;
    QString field;
    QString type = QStringLiteral("char");
    int length = 100;
    int decimals = 0;
    int alignment = Left;
    int width = 100;
    int gridWidth = 100;
    bool hidden = false;
    unsigned flags = 0;
    QString columnName; // under which a grid writes it back; a null text is left out
    int kind = 0;       // of a grid's cells; 2: check boxes
};

// What the records of all lists begin with.
struct BrowseAttrib : LandAttrib
{
    enum ListFlag : unsigned {
        MultiSelect = 1u << 1,
        CheckBoxes = 1u << 2,
        GridLines = 1u << 4,
        LoadsAll = 1u << 5,
        StartsWithForm = 1u << 6,
        HidesProgress = 1u << 9,
        LockedHeader = 1u << 11,
        HiddenHeader = 1u << 16,
    };

    // A column that is named and labelled after its field.
    BrowseAtom &addColumn(const QString &table, const QString &field, const QString &type = QStringLiteral("char"));

    std::vector<std::shared_ptr<BrowseAtom>> columns;
    QStringList sums; // "Month@MOVES.MONTH", "All@TOTAL"
    QList<BrowseCondition> conditions;
    int dbIndex = 0;
    int headerBackColor = argb(242, 242, 247);
    int headerForeColor = argb(0, 0, 0);
    int rowForeColor = argb(0, 0, 0); // these two count, not those of the base
    int rowBackColor = argb(255, 255, 255);
    unsigned listFlags = 0;
    int itemHeight = 0; // percent more than the text needs
    Font headerFont;

protected:
    void fields(Archive &archive) const override;
};

// A widget that shows the rows of a query.
template <class Record> class ListWidget : public WidgetOf<Record>
{
public:
    using WidgetOf<Record>::WidgetOf;

    int listSqlIndex = -1; // as DataBinding::add() answers it

protected:
    void fields(Archive &archive) const override
    {
        WidgetOf<Record>::fields(archive);
        if (archive.version("__CAtom") >= 102)
            archive.int32(listSqlIndex);
    }
};

WidgetList listWidgets(); // one of each kind

} // namespace sample
