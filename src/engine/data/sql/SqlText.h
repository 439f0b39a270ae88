#pragma once

#include <QString>

class DataSourceInfo;

// A value as it stands between the single quotes of a statement for that data source (nullptr: any).
QString sqlText(const QString &value, const DataSourceInfo *source);
// What must stand between two pieces of such a text, sealed or not, so that they form no marker of a new key, and a
// backslash at the end of the first escapes nothing of the second.
QString sqlGap(const QString &before, const QString &after, const DataSourceInfo &source);
// The whole value: a number stands bare, all else between quotes. So does a number that a column of texts would give back
// in another form, such as 1.10.
QString sqlLiteral(const QString &value, const DataSourceInfo *source, bool isTextColumn = false);
// For a column of date and time: widgets hold "20261227101500", which MS SQL does not read.
QString sqlDateTime(const QString &value, const DataSourceInfo *source);

// Statements are read several times before they are complete: for variables, aliases and the words of other databases.
// A sealed text is none of these to anybody, whatever it holds. DocQueryMgr::toQuery() opens the seals at its end.
QString sealed(const QString &text);
// For SQL from a script, which may hold what was typed: the letters that look like a seal, or would end the statement.
QString sealedOddLetters(const QString &text);
QString unsealed(const QString &sql);
