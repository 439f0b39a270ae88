#pragma once

#include "engine/roles/DateField.h"
#include "widgets/input/Entry.h"

#include <QDateTime>
#include <QHash>

class DatePickerView;

// A date or a time, picked in a dialog and kept as digits: "20240115", "103000" or "20240115103000".
class Date : public Entry, public DateField
{
    STORED_CLASS(Date, Entry)
public:
    ~Date() override;
    void setContentString(const QString &text, bool changeFlag) override;
    void setReturnValue(const QString &text, VariantX &value) const override; // a script gets digits
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void setRunmode() override;
    void initControl() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    bool becomeFirstResponder() override; // opens the dialog
    bool resignAtom(CAtom *nextAtom) override;

    int nIsDateAtom() const override;
    QString getDateIncrease(const QString &date) const override;
    QString getValueToDateFormat(const QString &digits) override;
    QString digitsIn(const QString &value) const override;

protected:
    QString shownText() const override; // the text for a script, which may write it back

private:
    QString handOut(const QString &digits) const;
    QString valueOf(const QString &text) const;
    QString digitsOf(const QDateTime &moment) const;
    bool isMoment(const QString &digits) const;
    QDateTime momentOf(const QString &digits) const;
    QString format(const QString &digits) const;
    void takePresent();
    bool openPicker();
    void picked(int answer);

    QPointer<DatePickerView> m_pPicker;          // belongs to the form's screen
    QDateTime m_start;                           // where the wheels of the dialog stood at first
    mutable QHash<QString, QString> m_handedOut; // display texts, and the digits that they were made from
};
