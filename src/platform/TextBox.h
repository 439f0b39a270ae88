#pragma once

#include "platform/ScrollView.h"

#include <QFont>

#include <memory>

class QTextDocument;

namespace plat {

class Toolbar;

// Text that can be edited, one line or many. It paints itself; a Qt editor exists only while it has the focus.
class TextBox : public ScrollView
{
public:
    enum Keys { Letters, Digits, Decimal, Mail, Address };
    explicit TextBox(const QRectF &frame = {}, bool manyLines = false);
    std::function<bool()> mayBegin;
    std::function<void()> onBegin, onEnd, onChange; // onEnd: also when another one takes the focus
    std::function<bool()> onReturn;                 // true: ends the edit
    std::function<bool(int from, int length, const QString &text)> mayChange;
    void setText(const QString &text); // raises nothing
    QString text() const;
    void setStyled(std::unique_ptr<QTextDocument> text);
    QTextDocument *styledText() const;
    void setHint(const QString &text);
    void setFont(const QFont &font);
    void setColour(const QColor &colour); // of the whole text
    void setAlign(Qt::Alignment align);
    void setPadding(const QMarginsF &padding);
    void setEditable(bool on);
    void setSecret(bool on);
    void setClearButton(bool on);
    void setKeys(Keys keys);
    void setBar(std::unique_ptr<Toolbar> bar); // above the keyboard
    bool focus();                              // false: mayBegin() refused
    void leave();
    static TextBox *focused();
    static void leaveAll(View *below);
};

} // namespace plat
