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

    // Adds a statement that scripts, lists and popups run; its number is the answer.
    int add(const std::shared_ptr<Query> &query);
    int add(const QString &name, const QString &sql);                // a statement of free text
    int addSelect(const QString &table, const QStringList &columns); // users can search in its rows

    // Ready for the file: the statements that follow from the tied columns are made here.
    void write(Archive &archive, const QMap<QString, int> &scriptVariables) const;

    int dbIndex = 0; // the data source of the columns tied next

private:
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
        std::vector<std::shared_ptr<Field>> fields;
    };

    void tieRecord(Widget &widget, const Column &column);

    std::vector<std::shared_ptr<Table>> m_tables;
    std::vector<std::shared_ptr<Query>> m_userQueries;
};

} // namespace sample
