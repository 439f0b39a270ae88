/*
 * Both setters pass their own name to notBuilt(); the constructor sets neither icon nor label.
 */
#include "platform/TextCell.h"

#include "platform/NotBuilt.h"

namespace plat {

TextCell::TextCell(const QString &) {}

void TextCell::setIndent(int)
{
    notBuilt("TextCell::setIndent");
}

void TextCell::setArrow(bool)
{
    notBuilt("TextCell::setArrow");
}

} // namespace plat
