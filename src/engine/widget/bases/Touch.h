#pragma once

#include "engine/widget/bases/Land.h"

class DataSourceInfo;

// The base of widgets whose value is a database field. The value stands in a cell of the list that the widget is in,
// else in the form's record, else in the widget itself.
class Touch : public Land
{
    STORED_CLASS(Touch, Land)
public:
    QString getContentString(bool includePrefix) const override;
    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    bool saveEnding(int result) override;
    bool isLoadField() const override;
    bool canSave() const override;
    int loadRecord(int operation) override;
    int saveOrDelete(SqlKind kind, int tableIndex) override;
    void setReturnValue(const QString &text, VariantX &value) const override;

    int onLoadAllField(); // loads the record that the field's present value names

    // Long texts and bytes, which have statements of their own. A null text or no bytes: not bound, or not found.
    QString loadTextData() const;
    bool saveTextData(const QString &text); // false: failed
    QByteArray loadLongData() const;
    QString getLongDataString() const;         // in a list row
    bool saveLongData(const QByteArray &data); // false: failed

    // Families of members for the tables of subclasses
    // The ids of the database field, DataSource to FindsLastNumber
    ScriptResult get_FieldProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_FieldProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_ExecOperate(const CVarArrayX &args, VariantX &value); // RunFormulas
    ScriptResult raw_ExecDB(const CVarArrayX &args, VariantX &value);      // RunDatabase

private:
    // A field that is read and written by itself.
    struct LongField
    {
        QString table, field;
        DataSourceInfo *source = nullptr; // nullptr: the field cannot be reached
    };
    LongField longField() const;
    QString longDataQuery(LongField &place, bool isRow) const; // "": no record to read
    bool isBound() const { return getDBMaster() && getFieldIndex() != Unbound; }
};
