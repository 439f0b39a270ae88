/*
 * Turns comma-separated text into rows of fields. A file is read whole, decoded in the encoding
 * that StringLib::checkEncoding() finds, and then goes the same way as a text that is passed in.
 * That text is cut at its line ends first and fieldsOf() parses one line at a time, so a quoted
 * field ends with its line at the latest.
 */
#include "foundation/text/VxCSVParser.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"

#include <QFile>
#include <QRegularExpression>

namespace {

QStringList fieldsOf(const QString &line, bool keepEmpty)
{
    QStringList fields;
    qsizetype at = 0;
    while (at < line.size()) {
        QString field;
        bool isClosed = true;
        if (line[at] == '"') {
            isClosed = false;
            // The step ++at still runs after the closing quote, so `at` ends up behind it: "a""b"
            // gives a"b and leaves `at` at 6.
            for (++at; at < line.size() && !isClosed; ++at) {
                if (line[at] != '"')
                    field += line[at];
                else if (line.mid(at + 1, 1) == "\"") // a doubled quote is one
                    field += line[at++];
                else
                    isClosed = true;
            }
            qsizetype behind = at;
            while (line.mid(behind, 1) == " ")
                ++behind;
            if (behind == line.size() || line[behind] == ',') // blanks behind the quote are no field of their own
                at = behind;
        } else {
            while (at < line.size() && line[at] != ',' && line[at] != '"')
                field += line[at++];
            // A quote behind text, such as a mark for inches, ends the field. After mere blanks it opens the next one.
            if (line.mid(at, 1) == "\"" && !StringLib::trimAll(field).isEmpty())
                ++at;
        }
        // A quote right behind the last comma, with nothing after it, opens a field that stays
        // unclosed and empty. It is dropped even when empty fields are kept.
        if (!field.isEmpty() || (keepEmpty && isClosed))
            fields.append(field);
        if (at < line.size() && line[at] == ',')
            ++at;
    }
    return fields;
}

} // namespace

QList<QStringList> VxCSVParser::arrayWithCSVFile(const QString &path, bool DBGrid)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        return {};
    QString text = TextEncoding::decode(file.readAll(), StringLib::checkEncoding(path));
    if (text.isNull()) {
        VxLog::error("The CSV file is no text in UTF-8, UTF-16 or UTF-32: " + path);
        return {};
    }
    if (text.startsWith(QChar::ByteOrderMark))
        text.remove(0, 1);
    return getCSVArrayData(text, DBGrid);
}

QList<QStringList> VxCSVParser::arrayWithCSVFileURL(const QUrl &address, bool DBGrid)
{
    return arrayWithCSVFile(address.toLocalFile(), DBGrid);
}

QList<QStringList> VxCSVParser::getCSVArrayData(const QString &text, bool DBGrid)
{
    // The pair \r\n stands first so that it ends one line and not two. A text that ends with a
    // line end gets a last row without fields.
    static const QRegularExpression lineEnd(R"(\r\n|[\n-\r\x{85}\x{2028}\x{2029}])");
    QList<QStringList> rows;
    for (const QString &line : text.split(lineEnd))
        rows.append(fieldsOf(line, DBGrid));
    return rows;
}
