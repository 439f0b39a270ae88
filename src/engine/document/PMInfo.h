#pragma once

#include "foundation/ISerializeX.h"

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

    const QString &processEvent() const { return m_strEvt; }
    const QStringList &cond() const { return m_saCond; }
    bool isContinue() const { return m_bCondValue; }

    static QString getRealValue(const QString &text, VudirERer &document);
    static QStringList remakeValue(const QStringList &texts, VudirERer &document);
    static CVarArrayX makeParameter(const QStringList &texts);
    static VariantX toNumber(const QString &text);         // an integer when nothing of the number is lost by that
    static QString textAt(const CArrayX &list, int index); // "": nothing there

protected:
    virtual void setCondInfo(const CArrayX &record); // the fields of an old-form action
    void setOutputValue(VudirERer &document, const VariantX &value) const;
    static CVarArrayX makeArguments(const CArrayX *parameters, VudirERer &document); // empty: a call without any

    QString m_strOutput = ""; // the widget or variable that takes the result

private:
    QString m_strEvt = "";
    QStringList m_saCond;
    bool m_bCondValue = true;
};
