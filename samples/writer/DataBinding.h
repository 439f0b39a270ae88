#pragma once

#include "samples/writer/Sql.h"
#include "samples/writer/Widgets.h"

namespace sample {

// A column of the database and the widget that shows it.
struct Column
{
    QString table;
    QString name;
    InputScndAttrib::Type type = InputScndAttrib::Char;
    int length = 100;
    unsigned flags = 0; // of InputScndAttrib; the columns with LoadField are the key
};

// The tables and statements of a form.
class DataBinding
{
public:
    enum Kind { Insert, Update, Delete, Load, User };

    // Ties a widget to a column. Record and statements of the table come from all columns tied to it.
    template <class Record> void tie(WidgetOf<Record> &widget, const Column &column)
    {
        InputScndAttrib &record = widget.attrib;
        record.table = column.table;
        record.field = column.name;
        record.type = column.type;
        record.length = column.length;
        record.dataFlags = column.flags;
        record.dbIndex = dbIndex;
        tieRecord(widget, column);
    }

    // Makes the table that of a scroll's rows, with their serial in this column. It comes before the other columns.
    // The keys of such a table pick a row; only its relation fields pick the rows of a record.
    template <class Record> void tieRows(WidgetOf<Record> &scroll, const Column &serial)
    {
        tie(scroll, serial);
        m_tables[size_t(scroll.fieldIndex >> 16)]->hasRows = true;
    }
    // Gives the scroll a relation field: its table has the record's key too, in a column of the same name.
    template <class Input, class Scroll> void relate(Scroll &scroll, const Input &key)
    {
        const auto field = std::make_shared<Input>();
        field->attrib.name = RelationPrefix + key.attrib.name;
        field->attrib.formula = '#' + key.attrib.name;
        field->order = field->scriptIndex = 1000 + key.order; // behind the widgets of the form
        tie(*field, {scroll.attrib.table, key.attrib.field, InputScndAttrib::Type(key.attrib.type), key.attrib.length,
                     InputScndAttrib::LoadField});
        scroll.relationFields.push_back(field);
    }

    // Adds a statement that scripts, lists and popups run; its number is the answer.
    int add(const std::shared_ptr<Query> &query);
    int add(const QString &name, const QString &sql);                // a statement of free text
    int addSelect(const QString &table, const QStringList &columns); // users can search in its rows

    // Ready for the file: the statements that follow from the tied columns are made here.
    void write(Archive &archive, const QMap<QString, int> &scriptVariables) const;

    int dbIndex = 0;                // the data source of the columns tied next
    bool listsWrittenFields = true; // false: the statements that write records only name their widgets, as in old forms

private:
    static constexpr char RelationPrefix[] = "스크롤관계설정_";

    struct Field : Object
    {
        int classId() const override { return 105; }
        void write(Archive &archive) const override { archive.boolean(false).object(record); }

        Column column;
        std::shared_ptr<InputScndAttrib> record;
    };
    struct Table : Object
    {
        int classId() const override { return 104; }
        void write(Archive &archive) const override;
        std::shared_ptr<Query> query(Kind kind, int number) const;

        QString name;
        int dbIndex = 0;
        bool hasRows = false;
        std::vector<std::shared_ptr<Field>> fields;
    };

    void tieRecord(Widget &widget, const Column &column);

    std::vector<std::shared_ptr<Table>> m_tables;
    std::vector<std::shared_ptr<Query>> m_userQueries;
};

} // namespace sample
