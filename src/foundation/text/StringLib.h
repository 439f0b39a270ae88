#pragma once

#include "foundation/text/TextEncoding.h"

#include <QMap>
#include <QStringList>
#include <QUrl>
#include <QVariant>

// What the whole system does with texts: tests, searches, trimming, grouping and rounding of number texts, addresses.
// Positions count from 0; a search without result answers -1.
class StringLib
{
public:
    static bool isEmpty(const QVariant &object); // true for all that is not text
    static bool isNumber(const QString &text);
    static bool isKoreanLetter(QChar letter); // one of the 11,172 syllables
    static bool isLetter(QChar letter);
    static bool isBase64String(const QString &text);

    static int indexOf(const QString &text, QChar token);
    static int indexOf(const QString &text, const QString &withString);
    static int indexOf(const QString &text, const QString &withString, int startIndex); // in any letter case
    static int lastIndexOf(const QString &text, const QString &withString);

    // Blanks are spaces and tabs; line breaks stay.
    static QString trimAll(const QString &text);
    static QString trimLeft(const QString &text);
    static QString trimRight(const QString &text);
    static QString trimCharacters(const QString &text, const QString &characters);
    static QString join(const QStringList &texts, const QString &separator, bool needTrimEnd = false);
    static QString digits(QStringView text);       // without all that is not 0 to 9
    static QString nonString(const QString &text); // never the null text
    static QString changeDirectorySeparator(const QString &path);
    static QString removeVKPath(const QString &path); // without "@DOWNLOAD:/" and its like
    static bool isUrlString(const QString &text);     // begins with "http://" or "https://", in any letter case
    static QString httpString(const QString &address);
    static QString httpsString(const QString &address);
    static QString stringWithXmlSafe(const QString &text);
    static QString stringWithKoreanEncoding(const QString &text);
    static QString stringWithCsharpStyleFormat(const QString &pattern, const QStringList &values, int valueCount);
    static QString serialRollBackParsing(const QString &text); // "T1.A, T1.B, T2.C" gives "T1.A.B,T2.C"

    static QString insertComma(const QString &number);
    static QString removeComma(const QString &number);
    // Rounded to that many decimals, which are all written. Mode 1 or 1088: down; 2 or 1087: up; else nearest.
    static QString handlePeriod(const QString &number, const QString &strPeriod, int mode = 0);
    // Rounded at 10^position, with six decimals. Mode 1: down; 2: up; else nearest.
    static QString handleInteger(const QString &number, int position, int mode);

    static QString stringByAddingPercentEncoding(const QString &text);
    static QString stringByRemovingPercentEncoding(const QString &text); // null when the escapes give no text
    static QString URLQueryCharacterSet();
    static QMap<QString, QString> queryDictionary(const QString &query); // nothing is decoded
    static TextEncoding::Kind checkEncoding(const QString &path);
    static TextEncoding::Kind checkEncodingOfURL(const QUrl &address);
    static TextEncoding::Kind getBOMCheckEncoding(const QByteArray &bytes);
};
