#pragma once

#include "foundation/archive/CObjectX.h"

#include <QHash>
#include <QString>

#include <optional>

class DataSourceInfo;

// What the display format of a column begins with.
namespace DisplayKind {

constexpr QLatin1StringView User("$USER:"); // codes and their texts: "1=Cash,2=Card"
constexpr QLatin1StringView Period("$PERIOD:");
constexpr QLatin1StringView Check("$CHECK:");
constexpr QLatin1StringView Date("$DATE:");

} // namespace DisplayKind

// One column of a list.
class BrowseAtom : public CObjectX
{
    STORED_CLASS(BrowseAtom, CObjectX)
public:
    enum SortOrder { Unsorted = 0, Descending = 1, Ascending = 2 };

    void serialize(CArchiveX &archive) override;

    const QString &label() const { return m_strLabel; }
    void setLabel(const QString &label) { m_strLabel = label; }
    int order() const { return m_nOrder; }
    const QString &strUserType() const { return m_strUserType; } // how a grid merges its header
    const QString &browseVar() const { return m_strBrowseVar; }  // the column's name for scripts and other widgets
    void setBrowseVar(const QString &name) { m_strBrowseVar = name; }

    // The column's database field
    int DBIndex() const { return m_nDBIndex; }
    void setDBIndex(int index) { m_nDBIndex = index; }
    const QString &table() const { return m_strOrgTable; }
    void setTable(const QString &name) { m_strOrgTable = name; }
    const QString &field() const { return m_strOrgField; }
    void setField(const QString &name) { m_strOrgField = name; }
    const QString &getTableName(bool designed) const { return designed ? m_strOrgTable : m_strTable; }
    const QString &getFieldName(bool designed) const { return designed ? m_strOrgField : m_strField; }
    const QString &dataType() const { return m_strType; } // "char", "int", "float" ...
    void setDataType(const QString &type) { m_strType = type; }
    int fieldLength() const { return m_nLen; }
    const QString &columnName() const { return m_strColumnName; } // the name under which a grid writes the column back
    bool isLoadField() const { return m_bLoadField; }             // the cell goes to the widget of the same name
    bool isSumCheck() const { return m_bSumCheck; }
    bool isParent() const { return m_bParent; } // the keys of a tree
    bool isChild() const { return m_bChild; }

    // The column's look
    const QString &display() const { return m_strOrgDisplay; }
    void setDisplay(const QString &display);
    std::optional<QString> getValueByUserType(const QString &code) const; // the code's text in a "$USER:" display
    int period() const { return m_nPeriod; }                              // decimals; 0: not rounded
    int alignType() const { return m_nAlignType; }                        // 0 left, 1 centre, 2 right
    void setAlignType(int type) { m_nAlignType = type; }
    Qt::Alignment alignment() const;
    int width() const { return m_nRealLen; }
    void setWidth(int width);
    int ColumnWidth() const { return m_nColumnWidth; } // in a grid
    void setColumnWidth(int width) { m_nColumnWidth = width; }
    int displayOrHide() const { return m_nDisplayOrHide; }
    void setDisplayOrHide(int state) { m_nDisplayOrHide = state; }
    bool isShown() const { return m_nDisplayOrHide == 0; }
    bool isSameDataHide() const { return m_bSameDataHide; } // a cell like the one above it shows nothing
    void setSameDataHide(bool hide) { m_bSameDataHide = hide; }
    int ColumnKind() const { return m_nColumnKind; } // of a grid's cells
    SortOrder sortOrder() const { return m_sortOrder; }
    void setSortOrder(SortOrder order) { m_sortOrder = order; }

private:
    using CodeMap = QHash<QString, QString>;

    void readFlags(CArchiveX &archive);
    CodeMap makeDisplayMapByUserType() const;

    QString m_strLabel = "";
    int m_nOrder = 0;
    QString m_strUserType = "";
    QString m_strBrowseVar = "";
    QString m_strOrgDisplay = "";
    int m_nDBIndex = 0;
    QString m_strOwner;
    QString m_strOrgTable = "";
    QString m_strTable = "";
    QString m_strOrgField = "";
    QString m_strField = "";
    QString m_strType = "";
    int m_nLen = 0;
    int m_nPeriod = 0;
    int m_nAlignType = 0;
    int m_nRealLen = 0;
    int m_nColumnWidth = 0;
    int m_nDisplayOrHide = 0;
    bool m_bLoadField = false;
    bool m_bSumCheck = false;
    bool m_bParent = false;
    bool m_bChild = false;
    bool m_bSameDataHide = false;
    int m_nColumnType = 0;
    int m_nColumnKind = 0;
    QString m_strColumnName = "";
    bool m_bVisible = false;
    bool m_bFixDataSumCheck = false;
    QString m_strSumData;
    QString m_strDocumentSerialNumber;
    QString m_strDocumentFilePath;
    mutable std::optional<CodeMap> m_displayMapByUserType; // made at first use
    SortOrder m_sortOrder = Unsorted;
};

// A value as it stands in a statement: between quotes for a "char" column, elsewhere bare when it is a number.
QString columnLiteral(const BrowseAtom &column, const QString &value, const DataSourceInfo *source);
