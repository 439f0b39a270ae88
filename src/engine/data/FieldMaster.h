#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

#include <memory>

class Attrib;
class GlobalInfo;

// One bound field of a table: its description and its present value.
//
// Some values have a prefix that is the same for all records. It stands in the database, but is no part of the value here.
class FieldMaster : public CObjectX
{
    STORED_CLASS(FieldMaster, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    QString getFieldName() const;
    int getFieldLen() const;
    QString getFieldValue() const { return m_strValue; }
    QString getFieldValue(bool includePrefix, GlobalInfo *globalInfo) const;
    void setFieldValue(const QString &value, GlobalInfo *globalInfo); // as far as the field has room
    void emptyValue();
    // A new record has got this number by itself. A further value ends that, also when it is the same.
    void setOwnNumber() { m_bIsOwnNumber = true; }
    bool isOwnNumber() const { return m_bIsOwnNumber; }
    bool holdsLessThan(const QString &stored) const; // a rounded number, or the beginning of a text
    QString getFieldProperVar() const;
    bool isCharType() const;
    bool isLoadField() const;
    bool isLongField() const; // a long text, or bytes
    bool hasBytes() const;    // which are no part of its value
    // What a designer wrote for a prefix: a text in double quotes, the name of a global value, or the text itself.
    static QString prefixOf(const QString &designed, const GlobalInfo *globalInfo);
    QString getPrefix(const GlobalInfo *globalInfo) const;
    QString appendPrefix(const QString &value, GlobalInfo *globalInfo) const;
    QString removePrefix(const QString &value, GlobalInfo *globalInfo) const;
    QString getLiteral(GlobalInfo *globalInfo, int dbKind) const; // the value as SQL has it
    QString getFilter(const QString &operatorText, GlobalInfo *globalInfo, int dbKind) const;
    Attrib *getAttrib() const { return m_pAttrib.get(); }
    int realDataPos() const { return m_nRealDataPos; }
    void setRealDataPos(int pos) { m_nRealDataPos = pos; }

private:
    std::shared_ptr<Attrib> m_pAttrib; // shared with the widget
    QString m_strValue = "";
    bool m_bIsOwnNumber = false;
    int m_nRealDataPos = 0; // the field's cell in the rows of a scroll that is being saved
};
