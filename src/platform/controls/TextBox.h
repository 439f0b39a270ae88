#pragma once

#include "platform/core/Calls.h"
#include "platform/scroll/ScrollView.h"

#include <QFont>

#include <memory>

class QTextDocument;

namespace plat {

class Button;
class HostView;
class TextEditor;
class Toolbar;

// Text that can be edited, one line or many. It paints itself; a Qt editor exists only while it has the focus.
class TextBox : public ScrollView
{
public:
    enum Keys { Letters, Digits, Decimal, Mail, Address };
    explicit TextBox(const QRectF &frame = {}, bool manyLines = false);
    ~TextBox() override;
    std::function<bool()> mayBegin;
    std::function<void()> onBegin, onEnd, onChange; // onEnd: also when another one takes the focus
    // true: ends the edit. Without a handler it ends in a box of one line; a box of many lines begins a new one.
    std::function<bool()> onReturn;
    std::function<bool(int from, int length, const QString &text)> mayChange; // `length` letters give way to `text`
    void setText(const QString &text);                   // raises nothing; many lines are measured by the next layout()
    QString text() const;                                // without the letters that are still being composed
    void setStyled(std::unique_ptr<QTextDocument> text); // a box of one line takes the letters alone
    QTextDocument *styledText() const;                   // nullptr: the box has one line
    void setHint(const QString &text);
    void setFont(const QFont &font);
    const QFont &font() const { return m_font; }
    void setColour(const QColor &colour); // of the whole text
    void setAlign(Qt::Alignment align);   // many lines always begin at the top
    void setPadding(const QMarginsF &padding);
    void setEditable(bool on); // off: touches are left to the views below
    bool isEditable() const { return keepsTaps; }
    void setSecret(bool on);
    void setClearButton(bool on); // shown during an edit, in boxes of one line
    void setKeys(Keys keys);
    void setBar(std::unique_ptr<Toolbar> bar); // above the keyboard
    bool focus();                              // false: mayBegin() refused, or it can't be edited now
    void selectLine();                         // in a box of one line, so that typing replaces the text
    void leave();
    static TextBox *focused();
    static void leaveAll(View *below); // ends an edit inside this view; nullptr: anywhere, also in a web page

    void layout() override;
    void paint(QPainter &painter) override;
    void touchBegan(const Fingers &fingers) override;
    void touchMoved(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &fingers) override;

private:
    TextEditor *editor() const; // nullptr: no edit is under way
    QRectF room() const;        // for the text, in own coordinates
    double lineTop() const;     // of a single line
    void formatText();
    void measure();
    void openEditor();
    void closeEditor();
    void dressEditor();
    void placeEditor();
    void edited();
    bool takeChange();
    void showCaret();
    void blink();
    bool returned();
    void clear();

    QString m_strText;                          // as the editor last had it
    std::unique_ptr<QTextDocument> m_pDocument; // of many lines
    bool m_bTextDue = false;                    // the document gets the text when it is laid out
    bool m_bStyled = false;
    QString m_strHint;
    QFont m_font;
    QColor m_colour = Qt::black;
    Qt::Alignment m_align = Qt::AlignLeft | Qt::AlignVCenter;
    QMarginsF m_padding;
    bool m_bSecret = false, m_bClearButton = false;
    Keys m_keys = Letters;
    QPointer<Toolbar> m_pBar; // belongs to this box, while it shows to the keyboard
    QPointer<HostView> m_pHost;
    TextEditor *m_pEditor = nullptr; // the widget in m_pHost
    Gesture *m_pWatch = nullptr;     // of the screen, during an edit
    QPointer<View> m_pCaret;
    QPointer<Button> m_pClear;
    Calls m_calls; // of the caret
};

} // namespace plat
