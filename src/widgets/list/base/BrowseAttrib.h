#pragma once

#include "engine/widget/bases/LandAttrib.h"
#include "foundation/archive/BrowseCondInfo.h"
#include "widgets/list/base/BrowseAtom.h"

#include <QStringList>

#include <vector>

using BrowseColumns = std::vector<std::shared_ptr<BrowseAtom>>; // none is null

// What the records of all lists begin with: the columns, the header, the sum rows and the conditional formats.
class BrowseAttrib : public LandAttrib
{
    STORED_CLASS(BrowseAttrib, LandAttrib)
public:
    void serialize(CArchiveX &archive) override;
    // The names of the last column's table and field; "" when any column has none.
    QString getTableName(bool stored) const override;
    QString getFieldName(bool stored = false) const override;

    const BrowseColumns &getColumnList() const { return m_oaBrowseAtom; }
    int getColIDFromName(const QString &browseVar) const;             // -1: none
    void insertColumn(int index, std::shared_ptr<BrowseAtom> column); // outside the list: at its end
    const QStringList &sumInfo() const { return m_saOrgSumInfo; }     // each "title@group key"
    const QList<BrowseCondInfo> &conditionInfo() const { return m_saCondition; }
    int DBIndex() const { return m_nDBIndex; }

    bool isMultiSelect() const { return m_bMultiSelect; }
    void setMultiSelect(bool multi) { m_bMultiSelect = multi; }
    bool isCheckBoxes() const { return m_bCheckBoxes; }
    void setCheckBoxes(bool shown) { m_bCheckBoxes = shown; }
    bool allLoad() const { return m_bAllLoad; }       // all rows at once, not in blocks
    bool directExec() const { return m_bDirectExec; } // the list searches when the form opens
    bool hideProgress() const { return m_bHideProgress; }
    void setHideProgress(bool hide) { m_bHideProgress = hide; }
    int itemHeight() const { return m_nItemHeight; } // percent by which a row is higher than its text

    bool headerHidden() const { return m_bHeaderHidden; }
    bool isUnlockHeader() const { return m_bUnlockHeader; } // a tap on the header sorts
    void setUnlockHeader(bool unlock) { m_bUnlockHeader = unlock; }
    const std::optional<Font> &headerFont() const { return m_fontHeader; } // older forms have none
    Color headerBackgroundColor() const { return m_clrHeaderBack; }
    Color headerFontColor() const { return m_clrHeaderFont; }

protected:
    // Some records have these values once more among their own fields.
    bool m_bGridLines = false;
    bool m_bDirectExec = false;
    int m_nItemHeight = 0;
    QString m_strOrgSort;
    QString m_strorgGroupBy;
    QString m_strOrgDefaultCond;

private:
    void readLists(CArchiveX &archive);
    void readFlags(CArchiveX &archive);
    QString commonName(const QString &(BrowseAtom::*nameOf)(bool) const, bool stored) const;

    BrowseColumns m_oaBrowseAtom;
    CObArray m_oaRecordAtom;
    CObArray m_oaAppInfoAtom;
    QStringList m_saOrgSumInfo;
    QList<BrowseCondInfo> m_saCondition;
    int m_nDBIndex = 0;
    bool m_bMultiSelect = false;
    bool m_bCheckBoxes = false;
    bool m_bAllLoad = false;
    bool m_bHideProgress = false;
    bool m_bHeaderHidden = false;
    bool m_bUnlockHeader = false;
    std::optional<Font> m_fontHeader;
    int m_nLineGap = 0;
    int m_nHeaderMargin = 0;
    Color m_clrHeaderBack;
    Color m_clrHeaderFont;
    QString m_strOrgSQLComment;
};
