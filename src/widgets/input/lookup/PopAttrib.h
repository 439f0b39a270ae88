#pragma once

#include "engine/widget/bases/LabelAttrib.h"
#include "foundation/containers/CStringArray.h"

class ListQuery;

// What the designer set for a lookup popup: where its rows come from, and which of their fields it shows.
class PopAttrib : public LabelAttrib
{
    STORED_CLASS(PopAttrib, LabelAttrib)
public:
    struct Field
    {
        QString label, table, field;
        double width = 0; // 0: as wide as the other columns leave room for
        bool isHidden = false;
    };

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    int Kind() const { return m_nKind; }                          // 0 database, else the memory list
    ListQuery query(const CAtom &atom) const;                     // the popup's own query, or else that of the widget
    const QString &levelWidth() const { return m_strLevelWidth; } // "2,2,2"; "": the rows are no tree
    const QString &levelChar() const { return m_strLevelChar; }
    const CObArray &fieldInfo() const { return m_oaFieldInfo; } // the texts of each field
    QList<Field> fields() const;                                // the same as fieldInfo(), decoded
    QList<QStringList> memoryRows() const;

private:
    int m_nKind = 0;
    int m_nListSqlIndex = -1;
    QString m_strLevelWidth = "";
    QString m_strLevelChar = "";
    CObArray m_oaFieldInfo;
    CStringArray m_saMemoryList;
};
