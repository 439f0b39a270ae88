#pragma once

#include "foundation/dialogs/DialogView.h"

#include <QDateTime>

namespace plat {
class Label;
class Picker;
} // namespace plat

// A dialog in which the user turns wheels to a date, a time, or both.
class DatePickerView : public DialogView
{
public:
    enum Answer { Ok, Delete, Next, Cancel };

    DatePickerView(int kind, const QDateTime &start); // one of DateAttrib::Kind
    std::function<void(Answer)> onAnswer;             // the dialog closes behind it
    QDateTime moment() const;                         // as the wheels stand, in UTC

    void backKeyPressed() override { answer(Cancel); }
    void returnKeyPressed() override { answer(Next); }
    void touchEnded(const plat::Fingers &fingers) override;

private:
    enum Wheel { Year, Month, Day, Hour, Minute };

    void addButtons();
    int count(Wheel wheel) const;
    int value(Wheel wheel) const; // the number on the row in front
    void turned(Wheel wheel);
    void showLunarDate();
    void answer(Answer answer);

    int m_nFirstYear;
    int m_nLastYear;
    QList<Wheel> m_wheels;
    QDateTime m_start;
    int m_nDays = 31;        // of the month that shows
    plat::Picker *m_pPicker; // both belong to the dialog
    plat::Label *m_pLunar;
};
