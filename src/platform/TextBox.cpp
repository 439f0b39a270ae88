/*
 * Each method passes its qualified name to notBuilt(), and the return in those with a result gives
 * an empty string, null or false. The two static methods concern text boxes as a whole and need no
 * object.
 */
#include "platform/TextBox.h"

#include "platform/NotBuilt.h"

namespace plat {

TextBox::TextBox(const QRectF &, bool) {}

void TextBox::setText(const QString &)
{
    notBuilt("TextBox::setText");
}

QString TextBox::text() const
{
    notBuilt("TextBox::text");
    return {};
}

// The pointer comes by value, so the caller gives up the document with the call; styledText()
// hands out a plain pointer that owns nothing.
void TextBox::setStyled(std::unique_ptr<QTextDocument>)
{
    notBuilt("TextBox::setStyled");
}

QTextDocument *TextBox::styledText() const
{
    notBuilt("TextBox::styledText");
    return {};
}

void TextBox::setHint(const QString &)
{
    notBuilt("TextBox::setHint");
}

void TextBox::setFont(const QFont &)
{
    notBuilt("TextBox::setFont");
}

void TextBox::setColour(const QColor &)
{
    notBuilt("TextBox::setColour");
}

void TextBox::setAlign(Qt::Alignment)
{
    notBuilt("TextBox::setAlign");
}

void TextBox::setPadding(const QMarginsF &)
{
    notBuilt("TextBox::setPadding");
}

void TextBox::setEditable(bool)
{
    notBuilt("TextBox::setEditable");
}

void TextBox::setSecret(bool)
{
    notBuilt("TextBox::setSecret");
}

void TextBox::setClearButton(bool)
{
    notBuilt("TextBox::setClearButton");
}

void TextBox::setKeys(Keys)
{
    notBuilt("TextBox::setKeys");
}

// As with setStyled(), the caller gives up ownership of the bar.
void TextBox::setBar(std::unique_ptr<Toolbar>)
{
    notBuilt("TextBox::setBar");
}

bool TextBox::focus()
{
    notBuilt("TextBox::focus");
    // False also means that mayBegin() refused, so a caller takes this as no focus gained.
    return {};
}

void TextBox::leave()
{
    notBuilt("TextBox::leave");
}

TextBox *TextBox::focused()
{
    notBuilt("TextBox::focused");
    // Null also stands for no box with the focus, so callers must test before use.
    return {};
}

void TextBox::leaveAll(View *)
{
    notBuilt("TextBox::leaveAll");
}

} // namespace plat
