#include "platform/controls/TextEditor.h"

#include "platform/core/Timeline.h"
#include "platform/core/Turn.h"
#include "platform/screen/Keys.h"
#include "platform/screen/Window.h"

#include <QAbstractTextDocumentLayout>
#include <QCoreApplication>
#include <QGuiApplication>
#include <QInputMethod>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMimeData>
#include <QPainter>
#include <QProxyStyle>
#include <QResizeEvent>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextEdit>

namespace plat {

namespace {

// The text box draws frame and caret itself.
class EditorStyle : public QProxyStyle
{
public:
    EditorStyle() : QProxyStyle("Fusion") {}
    int pixelMetric(PixelMetric metric, const QStyleOption *option, const QWidget *widget) const override
    {
        return metric == PM_TextCursorWidth ? 0 : QProxyStyle::pixelMetric(metric, option, widget);
    }
    int styleHint(StyleHint hint, const QStyleOption *option, const QWidget *widget,
                  QStyleHintReturn *data) const override
    {
        return hint == SH_LineEdit_PasswordCharacter ? 0x2022 : QProxyStyle::styleHint(hint, option, widget, data);
    }
    void drawPrimitive(PrimitiveElement element, const QStyleOption *option, QPainter *painter,
                       const QWidget *widget) const override
    {
        if (element != PE_PanelLineEdit && element != PE_FrameLineEdit)
            QProxyStyle::drawPrimitive(element, option, painter, widget);
    }
};

QStyle *editorStyle()
{
    static auto *style = new EditorStyle; // outlives all editors
    return style;
}

// The letters that were composed last, until they come as text. An input method may stop showing them before.
QString g_composed;
// The letters whose composing has just ended. Some input methods send them once more when they hear of that, to
// whichever editor has the focus by then.
QString g_ended;

// Tells the text box of all that the user does, after Qt has done it.
template <class Widget> class Typing : public Widget, public TextEditor
{
public:
    Typing()
    {
        this->setStyle(editorStyle());
        this->setContextMenuPolicy(Qt::NoContextMenu); // a menu would change the text without the box being asked
    }
    QWidget *widget() override { return this; }

protected:
    bool event(QEvent *event) override
    {
        switch (event->type()) {
        case QEvent::KeyPress:
        case QEvent::InputMethod:
            if (isEcho(*event))
                return true;
            break;
        case QEvent::MouseButtonPress:
        case QEvent::MouseButtonDblClick:
        case QEvent::MouseButtonRelease:
        case QEvent::MouseMove:
            break;
        case QEvent::Timer: // also scrolls on while a finger selects
            if (!onEdit)
                return true; // the edit has ended, and its text may be gone
            [[fallthrough]];
        default:
            return Widget::event(event);
        }
        const QPointer<QObject> self(this);
        Timeline::instance().follow();
        if (!self)
            return true;
        const Turn turn; // may delete this editor at its end
        const bool isDone = Widget::event(event);
        if (event->type() == QEvent::InputMethod)
            m_strComposed = static_cast<QInputMethodEvent *>(event)->preeditString();
        if (const auto tell = onEdit)
            tell();
        return isDone;
    }
    void keyPressEvent(QKeyEvent *event) override
    {
        if (event->key() == Qt::Key_Tab) {
            commit();
            pressNextKey();
            return;
        }
        const bool isReturn = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
        const auto ask = onReturn;
        if (isReturn && ask && ask())
            return;
        if (!event->matches(QKeySequence::InsertParagraphSeparator) || !breakLine())
            Widget::keyPressEvent(event);
    }
    virtual bool breakLine() { return false; } // false: Qt does what it does at the return key
    void focusOutEvent(QFocusEvent *event) override
    {
        Widget::focusOutEvent(event);
        if (event->reason() != Qt::MouseFocusReason)
            return;
        const Turn turn;
        if (const auto leave = onLeave)
            leave();
    }
    bool focusNextPrevChild(bool) override { return false; } // the other widgets are no text boxes
};

class LineEditor : public Typing<QLineEdit>
{
public:
    LineEditor()
    {
        setFrame(false);
        setMaxLength(1 << 30);
    }
    QString text() const override { return QLineEdit::text(); }
    void setText(const QString &text) override { QLineEdit::setText(text); }
    void replace(int from, int length, const QString &text) override
    {
        setSelection(from, length);
        insert(text);
    }
    int caret() const override { return cursorPosition(); }
    void setCaret(int letters) override { setCursorPosition(letters); }
    void setCaretAt(QPoint point) override { setCursorPosition(cursorPositionAt(point)); }
    bool hasSelection() const override { return hasSelectedText(); }
    QRectF caretPlace() const override
    {
        QImage image(1, 1, QImage::Format_RGB32);
        const_cast<LineEditor *>(this)->render(&image, {}, QRect(0, 0, 1, 1)); // Qt scrolls and aligns when it paints
        const int margin = 5;                                                  // Qt leaves this beside the caret
        return cursorRect().adjusted(margin, 0, 0, 0);
    }
};

class PageEditor : public Typing<QTextEdit>
{
public:
    explicit PageEditor(QTextDocument *document)
    {
        setFrameShape(QFrame::NoFrame);
        setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        setAcceptRichText(false);
        viewport()->setAutoFillBackground(false);
        setLineWrapMode(QTextEdit::FixedPixelWidth);
        setDocument(document);
        setCursorWidth(0);
        moveCursor(QTextCursor::End);
    }
    QString text() const override { return toPlainText(); }
    void setText(const QString &text) override
    {
        setPlainText(text);
        moveCursor(QTextCursor::End);
    }
    void replace(int from, int length, const QString &text) override
    {
        QTextCursor cursor = textCursor();
        cursor.setPosition(from);
        cursor.setPosition(from + length, QTextCursor::KeepAnchor);
        cursor.insertText(text);
        setTextCursor(cursor);
    }
    int caret() const override { return textCursor().position(); }
    void setCaret(int letters) override
    {
        QTextCursor cursor = textCursor();
        cursor.setPosition(letters);
        setTextCursor(cursor);
    }
    void setCaretAt(QPoint point) override { setTextCursor(cursorForPosition(point)); }
    bool hasSelection() const override { return textCursor().hasSelection(); }
    QRectF caretPlace() const override { return cursorRect(); }
    // Qt itself would cover the feet of the letters above, since its lines are higher than ours.
    QList<QRectF> selection() const override
    {
        QList<QRectF> parts;
        if (!hasSelection())
            return parts;
        const int begin = textCursor().selectionStart(), end = textCursor().selectionEnd();
        for (QTextBlock block = document()->findBlock(begin); block.isValid() && block.position() < end;
             block = block.next()) {
            const QPointF corner = document()->documentLayout()->blockBoundingRect(block).topLeft();
            const QTextBlockFormat format = block.blockFormat();
            const bool isFixed = format.lineHeightType() == QTextBlockFormat::FixedHeight;
            for (int i = 0; i < block.layout()->lineCount(); ++i) {
                const QTextLine line = block.layout()->lineAt(i);
                const int first = std::max(begin - block.position(), line.textStart());
                const int last = std::min(end - block.position(), line.textStart() + line.textLength());
                const double left = line.cursorToX(first), right = line.cursorToX(last);
                const double height = isFixed ? format.lineHeight() : line.height();
                const double top = isFixed ? line.y() + line.ascent() - 0.8 * height : line.y();
                if (first <= last)
                    parts << QRectF(corner + QPointF(left, top), QSizeF(std::max(right - left, 4.0), height));
            }
        }
        return parts;
    }

    void setSize(QSize size) override
    {
        setLineWrapColumnOrWidth(size.width());
        TextEditor::setSize(size);
    }

protected:
    // Qt would take the line height from an empty line, and add none.
    bool breakLine() override
    {
        put("\n");
        return true;
    }
    // Qt would paste lines of another height.
    void insertFromMimeData(const QMimeData *source) override { put(source->text()); }
    // Qt's own painting adds a thin caret wherever the page is scaled.
    void paintEvent(QPaintEvent *event) override
    {
        QPainter painter(viewport());
        QAbstractTextDocumentLayout::PaintContext context;
        context.palette = palette();
        context.clip = event->rect();
        document()->documentLayout()->draw(&painter, context);
    }
    bool viewportEvent(QEvent *event) override
    {
        const bool isPress = event->type() == QEvent::MouseButtonPress;
        if (isPress && hasSelection())
            setCaret(caret()); // else Qt would drag the letters about, in an event loop of its own
        const bool isDone = QTextEdit::viewportEvent(event);
        const auto tell = onEdit;
        if (tell && (isPress || event->type() == QEvent::MouseButtonDblClick || event->type() == QEvent::MouseMove))
            tell();
        return isDone;
    }

private:
    void put(const QString &text)
    {
        QTextCursor cursor = textCursor();
        cursor.insertText(text);
        setTextCursor(cursor);
    }
};

} // namespace

TextEditor *TextEditor::oneLine()
{
    return new LineEditor;
}

TextEditor *TextEditor::manyLines(QTextDocument *document)
{
    return new PageEditor(document);
}

void TextEditor::setSize(QSize size)
{
    QWidget *editor = widget();
    if (size == editor->size())
        return;
    QResizeEvent event(size, editor->size()); // Qt holds it back from a widget that nobody sees yet
    editor->resize(size);
    QCoreApplication::sendEvent(editor, &event);
}

void TextEditor::setColour(const QColor &colour)
{
    QPalette palette;
    palette.setColor(QPalette::Text, colour);
    palette.setColor(QPalette::Base, Qt::transparent);
    palette.setColor(QPalette::Highlight, qobject_cast<QLineEdit *>(widget()) ? selectionColour : Qt::transparent);
    palette.setColor(QPalette::HighlightedText, colour);
    widget()->setPalette(palette);
}

void TextEditor::endComposing(QWidget &editor, const QString &composed, bool keeps)
{
    if (editor.hasFocus()) { // else the input method would go on with the old letters
        if (keeps)
            QGuiApplication::inputMethod()->commit();
        if (!keeps || !composed.isEmpty()) // some input methods know no commit, and would go on composing
            QGuiApplication::inputMethod()->reset();
    }
    if (composed.isEmpty())
        return;
    QInputMethodEvent event;
    if (keeps)
        event.setCommitString(composed);
    else
        g_ended = std::exchange(g_composed, {});
    QCoreApplication::sendEvent(&editor, &event);
}

bool TextEditor::isEcho(const QEvent &event)
{
    if (event.type() == QEvent::KeyPress)
        g_ended.clear();
    if (event.type() != QEvent::InputMethod)
        return false;
    const auto &typed = static_cast<const QInputMethodEvent &>(event);
    const QString &letters = typed.commitString();
    if (!typed.preeditString().isEmpty()) {
        g_composed = typed.preeditString();
        g_ended.clear();
        return false;
    }
    if (letters.isEmpty())
        return false;
    const bool hasEnded = letters == std::exchange(g_composed, {});
    return std::exchange(g_ended, hasEnded ? letters : QString()) == letters;
}

void TextEditor::takeKeys()
{
    QWidget *editor = widget();
    if (Window::current() && editor->isVisible() && !editor->hasFocus())
        editor->setFocus(Qt::OtherFocusReason);
}

} // namespace plat
