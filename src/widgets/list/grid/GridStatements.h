#pragma once

#include "widgets/list/base/BrowseAttrib.h"

// Makes the statements that write a grid's rows back, out of the templates of the form's designer. Rows have a value for
// each column; the null text is NULL. Without a template the answer is "".
class GridStatements
{
public:
    GridStatements(const BrowseColumns &columns, const DataSourceInfo &source, bool isFromXml = false)
        : m_columns(columns), m_source(source), m_bFromXml(isFromXml)
    {}

    // The placeholder of the column PRICE is @PRICE.
    QString insert(const QString &pattern, const QStringList &values) const;
    // The placeholder of PRICE is @PRICE_New. The template's condition gives way to one that tests all old values.
    QString update(const QString &pattern, const QStringList &values, const QStringList &oldValues) const;

    // What the grid shows of a value: XML servers may add blanks, and a number has at most 16 decimals.
    static QString shown(const BrowseAtom &column, const QString &stored, bool isFromXml);

private:
    QString literal(int column, const QString &value) const;
    QStringList storedTexts(int column, const QString &oldValue) const;
    QString term(int column, const QStringList &storedTexts) const;
    QString withoutCondition(const QString &pattern) const;
    QString filled(const QString &pattern, const QString &suffix, const QStringList &literals) const;

    const BrowseColumns &m_columns;
    const DataSourceInfo &m_source;
    const bool m_bFromXml; // the old values come from an XML server
};
