#pragma once

#include "SeenForm.h"
#include "support/FormDatabase.h"
#include "support/TestForm.h"

class DBGridEx;
class Input;

// An open form with records, and its database. A cell of its list or grid is named with its row, as in "ITEM 2".
class SavedForm : public TestForm
{
public:
    struct Design
    {
        QString name;
        QList<SeenTable> tables;
        QString sql;
        bool numbersItself = false;
        bool hasCards = false; // in place of plain lines
    };
    static QList<Design> designs(); // each shows other kinds of records together
    static bool isNumber(const QString &column);
    static constexpr int RowCount = 3; // of a list and a grid

    SavedForm(const Design &design, int place);

    SeenForm::Stored stored();
    QList<SeenRecord> shown();

    bool shows(const QString &field) const;               // a list may have got fewer rows
    bool type(const QString &field, const QString &text); // the caret stays. False: a message is in the way
    void leave();                                         // the field
    void tap(const QString &button);

    FormDatabase database;

private:
    const DBGridEx *gridOf(const QString &field) const;
    Input *inputOf(const QString &field) const;
    QString textOf(const QString &field) const;

    QList<SeenTable> m_tables;
    QString m_strEdited; // the last field
};
