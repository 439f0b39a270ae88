#pragma once

#include "foundation/archive/ISerializeX.h"

#include <QStringList>

#include <memory>

class CArrayX;
class CVarArrayX;
class VariantX;
class VudirERer;

// One action of the no-code processing. Its texts name widgets, app-wide values or processing variables, or are literals.
class PMInfo : public ISerializeX
{
    STORED_CLASS(PMInfo, ISerializeX)
public:
    void serialize(CArchiveX &archive) override;

    virtual VariantX execute(VudirERer &document) = 0;
    virtual bool leavesRecords() const { return true; } // false: it may load, save or empty them by itself

    const QString &processEvent() const { return m_strEvt; }
    const QStringList &cond() const { return m_saCond; }
    bool isContinue() const { return m_bCondValue; }

    static QString getRealValue(const QString &text, VudirERer &document);
    static QStringList remakeValue(const QStringList &texts, VudirERer &document);
    static VariantX toNumber(const QString &text);         // an integer, else a double, else the text: no digit is lost
    static QString textAt(const CArrayX &list, int index); // "": nothing there

protected:
    // Digits with a zero in front, as in a phone number or a month. Built-in functions and widgets read a number from a
    // text themselves; a script does not, and would make "081" of "08" + 1.
    enum LeadingZero { StaysText, BecomesNumber };

    virtual void setCondInfo(const CArrayX &record); // the fields of an old-form action
    void setOutputValue(VudirERer &document, const VariantX &value) const;
    // Empty: a call without any.
    static CVarArrayX makeArguments(const CArrayX *parameters, VudirERer &document, LeadingZero zero = StaysText);

    QString m_strOutput = ""; // the widget or variable that takes the result

private:
    static CVarArrayX makeParameter(const QStringList &texts, LeadingZero zero);

    QString m_strEvt = "";
    QStringList m_saCond;
    bool m_bCondValue = true;
};
