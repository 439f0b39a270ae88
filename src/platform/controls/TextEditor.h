#pragma once

#include <QColor>
#include <QList>
#include <QRectF>
#include <QString>

#include <functional>

class QEvent;
class QTextDocument;
class QWidget;

namespace plat {

// What a text box knows of the Qt widget that takes its typing. The widget belongs to the view that hosts it.
class TextEditor
{
public:
    static constexpr QColor selectionColour{178, 215, 255};
    static TextEditor *oneLine();
    static TextEditor *manyLines(QTextDocument *document); // edits that very document
    virtual ~TextEditor() = default;

    // The user has typed, composed, selected or moved the caret. Nothing of Qt's own editing is under way then, so
    // that the handler may do anything.
    std::function<void()> onEdit;
    std::function<bool()> onReturn; // false: a line break is wanted
    std::function<void()> onLeave;  // another widget has been touched

    virtual QWidget *widget() = 0;
    virtual QString text() const = 0;
    virtual void setText(const QString &text) = 0; // the caret goes to its end
    virtual void replace(int from, int length, const QString &text) = 0;
    virtual int caret() const = 0; // the number of letters before it
    virtual void setCaret(int letters) = 0;
    virtual void setCaretAt(QPoint point) = 0;
    virtual bool hasSelection() const = 0;
    virtual QRectF caretPlace() const = 0;                 // in the widget, as high as a line of Qt's
    virtual QList<QRectF> selection() const { return {}; } // to paint behind the widget

    virtual void setSize(QSize size);
    void setColour(const QColor &colour);
    const QString &composed() const { return m_strComposed; } // shown, but not yet part of the text
    // Ends composing; the letters become part of the text or vanish.
    void commit(bool keeps = true) { endComposing(*widget(), m_strComposed, keeps); }
    void takeKeys(); // all that is typed comes here

    // For any widget that the user types in. `composed` is what it shows of the letters that are being composed.
    static void endComposing(QWidget &editor, const QString &composed, bool keeps = true);
    static bool isEcho(const QEvent &event); // letters that an editor has got already; to be asked for each event

protected:
    QString m_strComposed;
};

} // namespace plat
