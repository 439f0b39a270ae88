/*
 * Every function here hands its own name to notBuilt() and then returns the value-initialized form
 * of its result type. The parameters have no names because their values are not used, so the
 * result is the same for all input. No function calls another one or keeps state between calls.
 * Overloads of one name report the same text, so the reported name alone does not tell which of
 * them ran.
 */
#include "foundation/StringLib.h"

#include "platform/NotBuilt.h"

// The braces make the result false, whatever the variant holds.
bool StringLib::isEmpty(const QVariant &)
{
    notBuilt("StringLib::isEmpty");
    return {};
}

bool StringLib::isNumber(const QString &)
{
    notBuilt("StringLib::isNumber");
    return {};
}

bool StringLib::isKoreanLetter(QChar)
{
    notBuilt("StringLib::isKoreanLetter");
    return {};
}

bool StringLib::isLetter(QChar)
{
    notBuilt("StringLib::isLetter");
    return {};
}

bool StringLib::isBase64String(const QString &)
{
    notBuilt("StringLib::isBase64String");
    return {};
}

// For an int the braces mean 0 and not -1, and 0 is also the index of a first character.
int StringLib::indexOf(const QString &, QChar)
{
    notBuilt("StringLib::indexOf");
    return {};
}

int StringLib::indexOf(const QString &, const QString &)
{
    notBuilt("StringLib::indexOf");
    return {};
}

int StringLib::indexOf(const QString &, const QString &, int)
{
    notBuilt("StringLib::indexOf");
    return {};
}

int StringLib::lastIndexOf(const QString &, const QString &)
{
    notBuilt("StringLib::lastIndexOf");
    return {};
}

// The QString made by the braces is null as well as empty: isNull() is true for it, while it still
// compares equal to "".
QString StringLib::trimAll(const QString &)
{
    notBuilt("StringLib::trimAll");
    return {};
}

QString StringLib::trimLeft(const QString &)
{
    notBuilt("StringLib::trimLeft");
    return {};
}

QString StringLib::trimRight(const QString &)
{
    notBuilt("StringLib::trimRight");
    return {};
}

QString StringLib::trimCharacters(const QString &, const QString &)
{
    notBuilt("StringLib::trimCharacters");
    return {};
}

// The list, the separator and the flag have no influence on the result, which is a null text.
QString StringLib::join(const QStringList &, const QString &, bool)
{
    notBuilt("StringLib::join");
    return {};
}

QString StringLib::nonString(const QString &)
{
    notBuilt("StringLib::nonString");
    return {};
}

QString StringLib::changeDirectorySeparator(const QString &)
{
    notBuilt("StringLib::changeDirectorySeparator");
    return {};
}

QString StringLib::removeVKPath(const QString &)
{
    notBuilt("StringLib::removeVKPath");
    return {};
}

QString StringLib::httpString(const QString &)
{
    notBuilt("StringLib::httpString");
    return {};
}

QString StringLib::httpsString(const QString &)
{
    notBuilt("StringLib::httpsString");
    return {};
}

QString StringLib::stringWithXmlSafe(const QString &)
{
    notBuilt("StringLib::stringWithXmlSafe");
    return {};
}

QString StringLib::stringWithKoreanEncoding(const QString &)
{
    notBuilt("StringLib::stringWithKoreanEncoding");
    return {};
}

QString StringLib::stringWithCsharpStyleFormat(const QString &, const QStringList &, int)
{
    notBuilt("StringLib::stringWithCsharpStyleFormat");
    return {};
}

QString StringLib::serialRollBackParsing(const QString &)
{
    notBuilt("StringLib::serialRollBackParsing");
    return {};
}

QString StringLib::insertComma(const QString &)
{
    notBuilt("StringLib::insertComma");
    return {};
}

QString StringLib::removeComma(const QString &)
{
    notBuilt("StringLib::removeComma");
    return {};
}

QString StringLib::handlePeriod(const QString &, const QString &, int)
{
    notBuilt("StringLib::handlePeriod");
    return {};
}

QString StringLib::handleInteger(const QString &, int, int)
{
    notBuilt("StringLib::handleInteger");
    return {};
}

QString StringLib::stringByAddingPercentEncoding(const QString &)
{
    notBuilt("StringLib::stringByAddingPercentEncoding");
    return {};
}

QString StringLib::stringByRemovingPercentEncoding(const QString &)
{
    notBuilt("StringLib::stringByRemovingPercentEncoding");
    return {};
}

QString StringLib::URLQueryCharacterSet()
{
    notBuilt("StringLib::URLQueryCharacterSet");
    return {};
}

// The result is a map without entries, so a lookup in it gives the default value of QString.
QMap<QString, QString> StringLib::queryDictionary(const QString &)
{
    notBuilt("StringLib::queryDictionary");
    return {};
}

// An enumeration made by empty braces has the value 0, whichever enumerator of Kind that is, or
// none of them.
TextEncoding::Kind StringLib::checkEncoding(const QString &)
{
    notBuilt("StringLib::checkEncoding");
    return {};
}

TextEncoding::Kind StringLib::checkEncodingOfURL(const QUrl &)
{
    notBuilt("StringLib::checkEncodingOfURL");
    return {};
}

// The bytes are not looked at, so a byte order mark in them makes no difference to the result.
TextEncoding::Kind StringLib::getBOMCheckEncoding(const QByteArray &)
{
    notBuilt("StringLib::getBOMCheckEncoding");
    return {};
}
