#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

#include <memory>

class Attrib;
class GlobalInfo;

// One bound field of a table: its description and its present value.
//
// Some values have a prefix that is the same for all records. It stands in the database, but is no part of the value
// here.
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
    void emptyValue();                                                // and what was loaded is forgotten
    // The value is a number that a new record has found by itself, until anybody sets a value, also the same one.
    void setOwnNumber() { m_bIsOwnNumber = true; }
    bool isOwnNumber() const { return m_bIsOwnNumber; }
    // The database may hold more than the form shows: further digits, a longer text, another form of a date. As long as
    // nobody changes the value, a save sends back what was loaded.
    void setLoaded(const QString &text);
    QString loadedText() const { return m_strValue == m_strShown ? m_strLoaded : QString(); } // null: changed since
    bool isUntouched() const; // since the field was loaded or emptied
    void restoreLoaded()      // in place of what was entered since
    {
        if (!m_strLoaded.isNull())
            m_strValue = m_strShown;
    }
    // A save that has sent the value may still fail. Until it is over, the database may hold this value or the loaded
    // one, so the next save sends what shows then.
    void setSent();
    bool isSent() const { return !m_strValue.isEmpty() && m_strValue == m_strSent; }
    QString sentText(GlobalInfo *globalInfo) const; // by a save that is not over: an untouched value goes as it came
    void setSaved(GlobalInfo *globalInfo);          // the value that was sent, whatever the field shows by now
    void forgetLoaded() { m_strLoaded = m_strSent = QString(); }
    QString getFieldProperVar() const;
    bool isCharType() const;
    bool isLoadField() const;
    bool isLongField() const; // a long text, or bytes
    bool hasBytes() const;    // such as a picture, which is no part of the value
    // What a designer wrote for a prefix: a text in double quotes, the name of a global value, or the text itself.
    static QString prefixOf(const QString &designed, const GlobalInfo *globalInfo);
    QString getPrefix(const GlobalInfo *globalInfo) const;
    QString appendPrefix(const QString &value, GlobalInfo *globalInfo) const;
    QString removePrefix(const QString &value, GlobalInfo *globalInfo) const;
    QString getLiteral(GlobalInfo *globalInfo, int dbKind) const; // the value as SQL has it
    Attrib *getAttrib() const { return m_pAttrib.get(); }
    int realDataPos() const { return m_nRealDataPos; }
    void setRealDataPos(int pos) { m_nRealDataPos = pos; }

private:
    std::shared_ptr<Attrib> m_pAttrib; // shared with the widget
    QString m_strValue = "";
    QString m_strLoaded; // null: it has not come from the database
    QString m_strShown;  // the value that the loaded text gave
    QString m_strSent;   // the value in a save that is not over, or has failed; null: none
    bool m_bIsOwnNumber = false;
    int m_nRealDataPos = 0; // the field's cell in the rows of a scroll that is being saved
};
