#include "platform/controls/TextBox.h"

#include "platform/controls/Button.h"
#include "platform/controls/Keyboard.h"
#include "platform/controls/TextEditor.h"
#include "platform/controls/Toolbar.h"
#include "platform/core/Handler.h"
#include "platform/core/Turn.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/drawing/TextLines.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Screen.h"
#include "platform/touch/Swipe.h"
#include "platform/view/Geometry.h"
#include "platform/view/HostView.h"

#include <QAbstractTextDocumentLayout>
#include <QFontMetricsF>
#include <QLineEdit>
#include <QPainter>
#include <QTextCursor>
#include <QTextDocument>
#include <QWidget>

namespace plat {

namespace {

constexpr double kCaretWidth = 2, kBlink = 0.5;
constexpr double kClearWidth = 28;
constexpr int kLineMargin = 2; // a line editor leaves this left and right of its text
constexpr QColor kHintColour{60, 60, 67, 92};

QPointer<TextBox> g_focused;

// An app would else read what the user types into the screen in front, such as a password.
bool isCovered(const TextBox &box)
{
    const Controller *screen = box.controller();
    return screen && screen->presented();
}

// What turned one text into the other.
struct Change
{
    int from, removed;
    QString added;

    // The caret tells which of several equal letters is the new one: it stands behind that.
    Change(const QString &before, const QString &after, int caret)
    {
        const qsizetype both = std::min(before.size(), after.size());
        const qsizetype behind = std::clamp<qsizetype>(after.size() - caret, 0, both);
        qsizetype tail = 0, head = 0;
        while (tail < behind && before[before.size() - 1 - tail] == after[after.size() - 1 - tail])
            ++tail;
        while (head < both - tail && before[head] == after[head])
            ++head;
        from = int(head);
        removed = int(before.size() - tail - head);
        added = after.mid(head, after.size() - tail - head);
    }
};

// A grey disc with a cross.
Picture clearSign()
{
    return drawn({17, 17}, [](QPainter &painter) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(142, 142, 147, 190));
        painter.drawEllipse(QRectF(0, 0, 17, 17));
        painter.setPen(QPen(Qt::white, 1.5, Qt::SolidLine, Qt::RoundCap));
        painter.drawLine(QPointF(5.5, 5.5), QPointF(11.5, 11.5));
        painter.drawLine(QPointF(5.5, 11.5), QPointF(11.5, 5.5));
    });
}

// A single line shows line breaks as blanks, as its editor does.
QString inOneLine(QString text)
{
    for (QChar &letter : text)
        if (letter < u' ' || letter == QChar::LineSeparator || letter == QChar::ParagraphSeparator)
            letter = u' ';
    return text;
}

Qt::InputMethodHints hintsFor(TextBox::Keys keys)
{
    switch (keys) {
    case TextBox::Digits:
        return Qt::ImhDigitsOnly;
    case TextBox::Decimal:
        return Qt::ImhFormattedNumbersOnly;
    case TextBox::Mail:
        return Qt::ImhEmailCharactersOnly;
    case TextBox::Address:
        return Qt::ImhUrlCharactersOnly;
    default:
        return Qt::ImhNone;
    }
}

} // namespace

TextBox::TextBox(const QRectF &frame, bool manyLines) : ScrollView(frame), m_font(systemFont(17))
{
    keepsTaps = true;
    scrolls = manyLines;
    setClips(true);
    if (manyLines)
        m_pDocument = styled({}, m_font);
}

TextBox::~TextBox()
{
    if (g_focused == this) {
        g_focused.clear();
        Keyboard::hide();
    }
    if (editor() && m_pDocument)
        m_pDocument.release()->setParent(m_pHost->widget()); // the editor may be calling and goes later
    closeEditor();
    setBar({});
}

void TextBox::setText(const QString &text)
{
    if (text == this->text() && !m_bStyled)
        return; // keeps the caret and what is being composed
    m_strText = text;
    m_bStyled = false;
    if (TextEditor *editor = this->editor()) {
        const auto tell = std::exchange(editor->onEdit, nullptr);
        editor->commit(false);
        editor->setText(text);
        editor->onEdit = tell;
        m_strText = editor->text();
        formatText();
        measure();
        showCaret();
    } else if (m_pDocument) {
        m_bTextDue = true;
        setOffset({0, 0}); // the new text begins at its top
        relayout();
    }
    redraw();
}

QString TextBox::text() const
{
    return m_pDocument && !m_bTextDue ? m_pDocument->toPlainText() : m_strText;
}

void TextBox::setStyled(std::unique_ptr<QTextDocument> text)
{
    if (!text || !m_pDocument) {
        setText(text ? text->toPlainText() : QString());
        return;
    }
    const QPointer<TextBox> self(this);
    leave();
    if (!self)
        return;
    m_pDocument = std::move(text);
    m_strText = m_pDocument->toPlainText();
    m_bStyled = true;
    m_bTextDue = false;
    measure();
    redraw();
}

QTextDocument *TextBox::styledText() const
{
    return m_pDocument.get();
}

void TextBox::setHint(const QString &text)
{
    m_strHint = text;
    redraw();
}

void TextBox::setFont(const QFont &font)
{
    m_font = font;
    if (m_pDocument)
        m_pDocument->setDefaultFont(font);
    formatText();
    measure();
    dressEditor();
    redraw();
}

void TextBox::setColour(const QColor &colour)
{
    m_colour = colour;
    if (m_pDocument && m_bStyled) {
        QTextCursor cursor(m_pDocument.get());
        cursor.select(QTextCursor::Document);
        QTextCharFormat format;
        format.setForeground(colour);
        cursor.mergeCharFormat(format);
    }
    if (TextEditor *editor = this->editor())
        editor->setColour(colour);
    redraw();
}

void TextBox::setAlign(Qt::Alignment align)
{
    m_align = align & Qt::AlignVertical_Mask ? align : align | Qt::AlignVCenter;
    formatText();
    dressEditor();
    redraw();
}

void TextBox::setPadding(const QMarginsF &padding)
{
    m_padding = padding;
    measure();
    placeEditor();
    redraw();
}

void TextBox::setEditable(bool on)
{
    keepsTaps = on;
    if (!on)
        leave();
}

void TextBox::setSecret(bool on)
{
    m_bSecret = on;
    dressEditor();
    redraw();
}

void TextBox::setClearButton(bool on)
{
    m_bClearButton = on;
    placeEditor();
}

void TextBox::setKeys(Keys keys)
{
    m_keys = keys;
    dressEditor();
}

void TextBox::setBar(std::unique_ptr<Toolbar> bar)
{
    if (m_pBar) {
        if (m_pBar->parentView())
            m_pBar->detach();
        Turn::discard(std::shared_ptr<Toolbar>(m_pBar.data())); // a button of the old bar may be calling
    }
    m_pBar = bar.release();
    if (g_focused == this)
        Keyboard::show(m_pBar);
}

TextBox *TextBox::focused()
{
    return g_focused && isOnScreen(*g_focused) ? g_focused.data() : nullptr;
}

void TextBox::leaveAll(View *below)
{
    if (QWidget *page = below ? nullptr : HostView::keyReceiver())
        page->clearFocus();
    for (View *view = g_focused; view; view = view->parentView()) {
        if (view == below || !below) {
            g_focused->leave();
            return;
        }
    }
}

bool TextBox::focus()
{
    if (g_focused == this)
        return true;
    if (!isEditable() || !isOnScreen(*this) || isCovered(*this))
        return false;
    // Each handler may delete this box, move the focus itself, or open an alert, which then has it.
    const QPointer<TextBox> self(this);
    const Alert *alert = shownAlert();
    if (const auto ask = mayBegin; ask && !ask())
        return false;
    if (g_focused && g_focused != self)
        g_focused->leave();
    if (!self || isRemoved(*this) || g_focused || shownAlert() != alert)
        return self && g_focused == self;
    g_focused = this;
    openEditor();
    notify(onBegin);
    if (!self || isRemoved(*this) || g_focused != self)
        return false;
    Keyboard::show(m_pBar);
    return self && g_focused == self;
}

void TextBox::selectLine()
{
    TextEditor *editor = this->editor();
    if (auto *line = editor ? qobject_cast<QLineEdit *>(editor->widget()) : nullptr) {
        line->selectAll();
        edited();
    }
}

void TextBox::leave()
{
    if (g_focused != this)
        return;
    const QPointer<TextBox> self(this);
    if (TextEditor *editor = this->editor())
        editor->commit();
    if (!self || g_focused != self)
        return;
    g_focused.clear();
    closeEditor();
    measure();
    redraw();
    Keyboard::hide();
    if (!isRemoved(*this))
        notify(onEnd);
}

TextEditor *TextBox::editor() const
{
    return m_pHost && m_pHost->widget() ? m_pEditor : nullptr; // the window takes its widgets along
}

void TextBox::openEditor()
{
    measure();
    m_strText = text();
    m_pEditor = m_pDocument ? TextEditor::manyLines(m_pDocument.get()) : TextEditor::oneLine();
    m_pHost = add<HostView>(m_pEditor->widget());
    m_pCaret = add<View>();
    m_pCaret->setBackground(Colours::accent);
    m_pCaret->setCorner(kCaretWidth / 2);
    m_pCaret->takesTouches = false;
    if (!m_pDocument) {
        m_pEditor->setText(m_strText);
        m_pClear = add<Button>();
        m_pClear->setIcon(clearSign());
        m_pClear->onTap = [this](Button &) { clear(); };
    }
    // A touched view may read the text, to which the syllable that is being composed belongs.
    m_pWatch = Screen::root().addGesture<Swipe>();
    m_pWatch->mayWatch = [this](const Finger &) {
        if (TextEditor *editor = this->editor())
            editor->commit();
        return false;
    };
    m_pEditor->onEdit = [this] { edited(); };
    m_pEditor->onReturn = [this] { return returned(); };
    m_pEditor->onLeave = [this] { leave(); };
    dressEditor();
    redraw();
    HostView::placeAll(); // a widget that isn't there yet can't take the keys
    m_pEditor->takeKeys();
}

void TextBox::closeEditor()
{
    m_calls.cancelAll();
    if (m_pWatch)
        Screen::root().removeGesture(std::exchange(m_pWatch, nullptr));
    if (TextEditor *editor = this->editor()) {
        editor->onEdit = editor->onLeave = nullptr;
        editor->onReturn = nullptr;
        editor->widget()->clearFocus(); // the widget itself goes a little later
    }
    for (View *view : {static_cast<View *>(m_pHost.data()), m_pCaret.data(), static_cast<View *>(m_pClear.data())})
        if (view)
            view->remove();
    m_pEditor = nullptr;
    m_pHost.clear();
    m_pCaret.clear();
    m_pClear.clear();
}

void TextBox::dressEditor()
{
    TextEditor *editor = this->editor();
    if (!editor)
        return;
    QWidget &widget = *editor->widget();
    widget.setFont(m_pDocument ? m_pDocument->defaultFont() : m_font);
    widget.setInputMethodHints(hintsFor(m_keys));
    if (auto *line = qobject_cast<QLineEdit *>(&widget)) {
        line->setEchoMode(m_bSecret ? QLineEdit::Password : QLineEdit::Normal);
        line->setAlignment(m_align & Qt::AlignHorizontal_Mask);
    }
    editor->setColour(m_colour);
    placeEditor();
}

// Places the editor so that its letters stand where the box paints them.
void TextBox::placeEditor()
{
    TextEditor *editor = this->editor();
    if (!editor)
        return;
    const QRectF room = this->room();
    const double width = std::floor(room.width());
    QRectF place(room.left(), room.top(), width, room.height());
    if (m_pDocument)
        place.setHeight(std::ceil(std::max(room.height(), m_pDocument->size().height())));
    else
        place = QRectF(room.left() - (m_align & Qt::AlignRight ? 0 : kLineMargin), // an editor keeps room for a caret
                       lineTop() + 0.8 * lineHeight(m_font) - QFontMetricsF(m_font).ascent(), width + 2 * kLineMargin,
                       editor->caretPlace().height() - 1); // letters that the font lacks make a higher line
    m_pHost->setFrame(place);
    editor->setSize(place.size().toSize());
    if (m_pClear) {
        m_pClear->setFrame({bounds().right() - kClearWidth, bounds().top(), kClearWidth, bounds().height()});
        m_pClear->setHidden(!m_bClearButton || m_strText.isEmpty());
    }
    showCaret();
}

// What the user has done to the text, to the caret or to the selection.
void TextBox::edited()
{
    if (!takeChange())
        return;
    placeEditor();
    redraw(); // hint and selection
    const double top = m_pCaret->frame().top(), bottom = m_pCaret->frame().bottom();
    const double room = bounds().height() - m_padding.top() - m_padding.bottom();
    const double most = top - m_padding.top(), least = bottom - m_padding.top() - room;
    const double y = offset().y();
    if (m_pDocument && (y > most || y < least))
        setOffset({offset().x(), std::max(0.0, y > most ? most : least)});
}

// Asks for the change of the text, if there is one, and tells it. false: a handler has ended the edit.
bool TextBox::takeChange()
{
    TextEditor *editor = this->editor();
    const QString text = editor ? editor->text() : m_strText;
    if (text == m_strText)
        return editor;
    const QPointer<TextBox> self(this);
    const Change change(m_strText, text, editor->caret());
    const auto ask = isRemoved(*this) ? nullptr : mayChange;
    const bool isRefused = ask && !ask(change.from, change.removed, change.added);
    if (!self || editor != this->editor())
        return false;
    if (isRefused && editor->text() == text) // else the handler has put in another text
        editor->replace(change.from, int(change.added.size()), m_strText.mid(change.from, change.removed));
    m_strText = editor->text();
    measure();
    redraw();
    if (isRefused)
        return true;
    if (!isRemoved(*this))
        notify(onChange);
    return self && editor == this->editor();
}

void TextBox::showCaret()
{
    TextEditor *editor = this->editor();
    if (!editor)
        return;
    const QRectF place = editor->caretPlace().translated(m_pHost->frame().topLeft());
    const double height = std::round(0.85 * place.height()); // the height of our own lines
    const double x = std::clamp(place.left() - kCaretWidth / 2, bounds().left(), bounds().right() - kCaretWidth);
    m_pCaret->setFrame({x, place.center().y() - height / 2, kCaretWidth, height});
    m_pCaret->setHidden(editor->hasSelection());
    m_calls.cancelAll();
    m_calls.every(kBlink, [this] { blink(); });
}

void TextBox::blink()
{
    TextEditor *editor = this->editor();
    if (!editor || !isOnScreen(*this) || isHiddenSomewhere(*this) || isCovered(*this)) {
        leave(); // the view around the box may have gone, such as a row of a list or the page of a tab
        return;
    }
    editor->takeKeys(); // the editor may have been covered for a while
    m_pCaret->setHidden(!m_pCaret->isHidden() || editor->hasSelection());
}

// The return key. false: it makes a new line.
bool TextBox::returned()
{
    const QPointer<TextBox> self(this);
    const bool isLine = !m_pDocument;
    const auto ask = onReturn;
    const bool isEnd = ask ? ask() : isLine;
    if (isEnd && self)
        leave();
    return isEnd || isLine;
}

void TextBox::clear()
{
    if (TextEditor *editor = this->editor()) {
        editor->commit(false);
        editor->replace(0, int(editor->text().size()), {});
        edited();
    }
}

void TextBox::layout()
{
    ScrollView::layout();
    measure();
    placeEditor();
}

// The room for the text, in own coordinates.
QRectF TextBox::room() const
{
    const QRectF all({0, 0}, bounds().size());
    const bool isCleared = m_pClear && m_bClearButton;
    return all.marginsRemoved(m_padding).adjusted(0, 0, isCleared ? -kClearWidth + m_padding.right() : 0, 0);
}

// The top of a single line.
double TextBox::lineTop() const
{
    const QRectF room = this->room();
    const double rest = room.height() - lineHeight(m_font);
    return room.top() + (m_align & Qt::AlignTop ? 0 : m_align & Qt::AlignBottom ? rest : rest / 2);
}

void TextBox::formatText()
{
    if (!m_pDocument || m_bStyled)
        return;
    QTextBlockFormat format;
    format.setLineHeight(lineHeight(m_font), QTextBlockFormat::FixedHeight);
    format.setAlignment(m_align & Qt::AlignHorizontal_Mask);
    QTextCursor cursor(m_pDocument.get());
    cursor.select(QTextCursor::Document);
    cursor.mergeBlockFormat(format);
    m_pDocument->clearUndoRedoStacks();
}

void TextBox::measure()
{
    if (!m_pDocument)
        return;
    if (std::exchange(m_bTextDue, false)) {
        m_pDocument->setPlainText({}); // else it lays out its former text once more
        QTextOption option = m_pDocument->defaultTextOption();
        option.setWrapMode(wrapFor(m_strText));
        m_pDocument->setDefaultTextOption(option);
        m_pDocument->setPlainText(m_strText);
        formatText();
    }
    m_pDocument->setTextWidth(std::floor(room().width()));
    setContent({bounds().width(), m_pDocument->size().height() + m_padding.top() + m_padding.bottom()});
}

void TextBox::paint(QPainter &painter)
{
    ScrollView::paint(painter);
    const TextEditor *editor = this->editor();
    const bool isEmpty = editor ? m_strText.isEmpty() && editor->composed().isEmpty() : text().isEmpty();
    const QRectF room = this->room();
    if (isEmpty) {
        const TextLines hint(m_strHint, m_font, room.width(), m_pDocument ? 0 : 1, TextLines::Dots);
        painter.setPen(kHintColour);
        hint.paint(painter, room, m_pDocument ? (m_align & Qt::AlignHorizontal_Mask) | Qt::AlignTop : m_align);
    } else if (editor) { // the editor paints the text
        for (const QRectF &part : editor->selection())
            painter.fillRect(part.translated(m_pHost->frame().topLeft()), TextEditor::selectionColour);
    } else if (m_pDocument) {
        painter.translate(room.topLeft());
        QAbstractTextDocumentLayout::PaintContext context;
        context.palette.setColor(QPalette::Text, m_colour);
        context.clip = bounds().translated(-room.topLeft());
        m_pDocument->documentLayout()->draw(&painter, context);
    } else {
        const QString shown = m_bSecret ? QString(m_strText.size(), QChar(0x2022)) : inOneLine(m_strText);
        painter.setPen(m_colour);
        TextLines(shown, m_font, room.width(), 1, TextLines::Dots).paint(painter, room, m_align);
    }
}

void TextBox::touchBegan(const Fingers &fingers)
{
    if (!isEditable())
        ScrollView::touchBegan(fingers);
}

void TextBox::touchMoved(const Fingers &fingers)
{
    if (!isEditable())
        ScrollView::touchMoved(fingers);
}

void TextBox::touchEnded(const Fingers &fingers)
{
    if (!isEditable()) {
        ScrollView::touchEnded(fingers);
        return;
    }
    const QPointF at = fingers.first().in(this);
    const QPointer<TextBox> self(this);
    if (!bounds().contains(at) || !focus() || !self || !editor())
        return;
    editor()->setCaretAt((at - m_pHost->frame().topLeft()).toPoint());
    edited();
}

void TextBox::touchCancelled(const Fingers &fingers)
{
    if (!isEditable())
        ScrollView::touchCancelled(fingers);
}

} // namespace plat
