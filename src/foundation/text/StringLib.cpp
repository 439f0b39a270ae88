#include "foundation/text/StringLib.h"

#include "foundation/io/FileLib.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/MathLib.h"

#include <QFile>

#include <algorithm>
#include <array>

namespace {

bool isBlank(QChar c)
{
    return c == u' ' || c == u'\t';
}

template <class Test> QString trimmed(const QString &text, bool left, bool right, Test isDropped)
{
    qsizetype start = 0;
    qsizetype end = text.size();
    while (left && start < end && isDropped(text[start]))
        ++start;
    while (right && end > start && isDropped(text[end - 1]))
        --end;
    return start == end ? QStringLiteral("") : text.mid(start, end - start);
}

} // namespace

bool StringLib::isEmpty(const QVariant &object)
{
    return object.typeId() != QMetaType::QString || object.toString().isEmpty();
}

bool StringLib::isNumber(const QString &text)
{
    const qsizetype start = text.startsWith(u'-') ? 1 : 0;
    bool hasDigit = false;
    bool hasPoint = false;
    for (qsizetype i = start; i < text.size(); ++i) {
        if (text[i] >= u'0' && text[i] <= u'9')
            hasDigit = true;
        else if (text[i] == u'.' && !hasPoint)
            hasPoint = true;
        else
            return false;
    }
    return hasDigit;
}

bool StringLib::isKoreanLetter(QChar letter)
{
    return letter >= QChar(0xAC00) && letter <= QChar(0xD7A3);
}

bool StringLib::isLetter(QChar letter)
{
    return letter.isUpper() || letter.isTitleCase() || letter.isLower() || isKoreanLetter(letter);
}

bool StringLib::isBase64String(const QString &text)
{
    const QString trimmedText = trimAll(text);
    QStringView letters(trimmedText);
    if (letters.size() % 4 != 0)
        return false;
    for (int i = 0; i < 3 && letters.endsWith(u'='); ++i)
        letters.chop(1);
    return std::all_of(letters.begin(), letters.end(), [](QChar c) {
        return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z') || (c >= u'0' && c <= u'9') || c == u'+' ||
               c == u'/';
    });
}

int StringLib::indexOf(const QString &text, QChar token)
{
    return int(text.indexOf(token));
}

int StringLib::indexOf(const QString &text, const QString &withString)
{
    return withString.isEmpty() ? -1 : int(text.indexOf(withString));
}

int StringLib::indexOf(const QString &text, const QString &withString, int startIndex)
{
    if (withString.isEmpty() || startIndex < 0 || startIndex >= text.size())
        return -1;
    return int(text.indexOf(withString, startIndex, Qt::CaseInsensitive));
}

int StringLib::lastIndexOf(const QString &text, const QString &withString)
{
    return withString.isEmpty() ? -1 : int(text.lastIndexOf(withString));
}

QString StringLib::trimAll(const QString &text)
{
    return trimmed(text, true, true, isBlank);
}

QString StringLib::trimLeft(const QString &text)
{
    return text.isNull() ? text : trimmed(text, true, false, isBlank);
}

QString StringLib::trimRight(const QString &text)
{
    return trimmed(text, false, true, isBlank);
}

QString StringLib::trimCharacters(const QString &text, const QString &characters)
{
    return trimmed(text, true, true, [&](QChar c) { return characters.contains(c); });
}

QString StringLib::join(const QStringList &texts, const QString &separator, bool needTrimEnd)
{
    QStringList parts = texts;
    if (needTrimEnd)
        std::transform(parts.begin(), parts.end(), parts.begin(), trimAll);
    return nonString(parts.join(separator));
}

QString StringLib::digits(QStringView text)
{
    QString digits = "";
    std::copy_if(text.begin(), text.end(), std::back_inserter(digits), [](QChar c) { return c >= u'0' && c <= u'9'; });
    return digits;
}

QString StringLib::nonString(const QString &text)
{
    return text.isEmpty() ? QStringLiteral("") : text;
}

QString StringLib::changeDirectorySeparator(const QString &path)
{
    return QString(path).replace(u'\\', u'/');
}

QString StringLib::removeVKPath(const QString &path)
{
    for (const char *folder : {"@PATH:", "@DOWNLOAD:", "@GALLERY:", "@DOCUMENT:"}) {
        const QLatin1String prefix(folder);
        const qsizetype length = prefix.size() + 1;
        if (path.size() >= length && path.startsWith(prefix, Qt::CaseInsensitive) &&
            (path[length - 1] == u'/' || path[length - 1] == u'\\'))
            return nonString(changeDirectorySeparator(path.mid(length)));
    }
    return changeDirectorySeparator(path);
}

bool StringLib::isUrlString(const QString &text)
{
    return text.startsWith(u"http://", Qt::CaseInsensitive) || text.startsWith(u"https://", Qt::CaseInsensitive);
}

QString StringLib::httpString(const QString &address)
{
    return isUrlString(address) ? address : QStringLiteral("http://") + address;
}

QString StringLib::httpsString(const QString &address)
{
    return isUrlString(address) ? address : QStringLiteral("https://") + address;
}

QString StringLib::stringWithXmlSafe(const QString &text)
{
    return text.isEmpty() ? text
                          : QString(text)
                                .replace(u'&', QLatin1String("&amp;"))
                                .replace(u'"', QLatin1String("&quot;"))
                                .replace(u'<', QLatin1String("&lt;"))
                                .replace(u'>', QLatin1String("&gt;"));
}

QString StringLib::stringWithKoreanEncoding(const QString &text)
{
    const std::optional<QByteArray> bytes = TextEncoding::encode(text, TextEncoding::MacKorean);
    const QString result = bytes ? TextEncoding::decode(*bytes, TextEncoding::MacKorean) : QString();
    return result.isEmpty() ? text : result;
}

QString StringLib::stringWithCsharpStyleFormat(const QString &pattern, const QStringList &values, int valueCount)
{
    // The placeholders are filled in one pass, so that a placeholder inside a value stays as it is.
    const int count = int(std::min<qsizetype>(valueCount, values.size()));
    QString result = QStringLiteral("");
    qsizetype from = 0;
    for (qsizetype open = pattern.indexOf(u'{'); open >= 0; open = pattern.indexOf(u'{', open + 1)) {
        const qsizetype close = pattern.indexOf(u'}', open);
        if (close < 0)
            break;
        const QStringView name = QStringView(pattern).sliced(open + 1, close - open - 1);
        const int index = name.toInt();
        if (index < 0 || index >= count || name != QString::number(index))
            continue;
        result += QStringView(pattern).sliced(from, open - from);
        result += values[index];
        from = close + 1;
    }
    result += QStringView(pattern).sliced(from);
    return result;
}

QString StringLib::serialRollBackParsing(const QString &text)
{
    QString result;
    QString lastPrefix;
    for (const QString &item : text.split(u',')) {
        const QStringList parts = trimAll(item).split(u'.');
        if (parts.size() < 2)
            continue;
        if (!result.isEmpty() && parts[0] == lastPrefix) {
            result += u'.' + parts[1];
            continue;
        }
        if (!result.isEmpty())
            result += u',';
        result += parts[0] + u'.' + parts[1];
        lastPrefix = parts[0];
    }
    return result.isEmpty() ? text : result;
}

QString StringLib::insertComma(const QString &number)
{
    QStringView digits(number);
    const bool isNegative = digits.startsWith(u'-');
    if (isNegative)
        digits = digits.sliced(1);
    while (digits.startsWith(u'0') && digits.size() > 1)
        digits = digits.sliced(1);

    const qsizetype point = digits.indexOf(u'.');
    QString whole = (point < 0 ? digits : digits.first(point)).toString();
    if (whole.isEmpty() && point == 0)
        whole = QStringLiteral("0");
    for (qsizetype i = whole.size() - 3; i > 0; i -= 3)
        whole.insert(i, u',');
    if (point >= 0)
        whole += digits.sliced(point);
    return nonString(isNegative ? u'-' + whole : whole);
}

QString StringLib::removeComma(const QString &number)
{
    return nonString(QString(number).remove(u','));
}

QString StringLib::handlePeriod(const QString &number, const QString &strPeriod, int mode)
{
    if (number.isEmpty())
        return QStringLiteral("");
    Decimal value(number);
    if (!value.isNumber())
        value = Decimal(0);
    const int decimals = Decimal(strPeriod).toInt();
    return value.rounded(decimals, MathLib::rounding(mode)).toString(decimals);
}

QString StringLib::handleInteger(const QString &number, int position, int mode)
{
    Decimal value(number);
    if (!value.isNumber())
        value = Decimal(0);
    const Decimal::Rounding rounding = mode == 1 ? Decimal::Down : mode == 2 ? Decimal::Up : Decimal::Nearest;
    return value.rounded(-std::max(position, -1000), rounding).toString(6);
}

QString StringLib::stringByAddingPercentEncoding(const QString &text)
{
    return URLEncoding::escaped(text, "-._~!$&'()*+,;=:@/?");
}

QString StringLib::stringByRemovingPercentEncoding(const QString &text)
{
    return URLEncoding::urlDecodeUsingEncoding(text, TextEncoding::Utf8);
}

QString StringLib::URLQueryCharacterSet()
{
    return QStringLiteral("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789._~");
}

QMap<QString, QString> StringLib::queryDictionary(const QString &query)
{
    QMap<QString, QString> values;
    for (const QString &piece : query.split(u'&')) {
        const QStringList parts = piece.split(u'=');
        if (parts.size() >= 2)
            values[parts[0]] = parts[1];
    }
    return values;
}

TextEncoding::Kind StringLib::checkEncoding(const QString &path)
{
    QFile file(path);
    if (!FileLib::exists(path) || file.size() <= 4 || !file.open(QIODevice::ReadOnly))
        return TextEncoding::Utf8;
    return getBOMCheckEncoding(file.read(4));
}

TextEncoding::Kind StringLib::checkEncodingOfURL(const QUrl &address)
{
    return checkEncoding(address.toLocalFile());
}

TextEncoding::Kind StringLib::getBOMCheckEncoding(const QByteArray &bytes)
{
    if (bytes.startsWith(QByteArrayView("\0\0\xFE\xFF", 4)))
        return TextEncoding::Utf32BigEndian;
    if (bytes.startsWith("\xFE\xFF"))
        return TextEncoding::Utf16BigEndian;
    if (bytes.startsWith("\xFF\xFE"))
        return TextEncoding::Utf16LittleEndian;
    return TextEncoding::Utf8;
}
