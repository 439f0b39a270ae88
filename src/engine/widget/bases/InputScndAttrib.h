#pragma once

#include "engine/widget/bases/JoinDataManager.h"
#include "engine/widget/bases/LabelAttrib.h"
#include "foundation/containers/CStringArray.h"

// The record of a widget that shows and saves a database field. It holds the field as designed and as it is bound now:
// lists bind their widgets anew.
class InputScndAttrib : public LabelAttrib
{
    STORED_CLASS(InputScndAttrib, LabelAttrib)
public:
    enum Type { Char, Int, Text, Float, Double, DateTime, Image };

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    bool assignCopy(const Attrib *source, CopyOption copyOption) override;

    // The field
    QString getTableName(bool stored) const override;
    void setTableName(const QString &name, bool isSetOrg); // isSetOrg: also as designed
    QString getFieldName(bool stored = false) const override;
    void setFieldName(const QString &name, bool isSetOrg);
    const QString &DSN() const { return m_strDSN; } // name of the data source
    const QString &orgDSN() const { return m_strOrgDSN; }
    int getDBIndex() const override { return m_nDBIndex; } // of the data source
    void setDBIndex(int index) { m_nDBIndex = index; }
    int getFieldLen() const override { return m_nFieldLength; }
    void setFieldLen(int length) { m_nFieldLength = length; }
    int getType() const { return m_nType; } // one of Type, or a number that no type has
    void setType(int type) { m_nType = type; }
    QString getFieldType() const; // "char", "int" ...
    bool isCharType() const override;
    const CStringArray &saSubFieldList() const { return m_saSubFieldList; }
    const CStringArray &saOrgSubFieldList() const { return m_saOrgSubFieldList; }
    const JoinDataManager &joinDataManager() const { return m_joinDataManager; }

    // How the field is loaded and saved
    bool isLoadField() const override { return m_bLoadField; }
    bool isAutoLoad() const { return m_bAutoLoad; }
    void setAutoLoad(bool load) { m_bAutoLoad = load; }
    bool isAutoInc() const { return m_bAutoIncrease; } // the database numbers the field
    void setAutoInc(bool increase) { m_bAutoIncrease = increase; }
    bool isSaveField() const { return !m_bSaveField; }
    bool isSaveFieldTie() const { return m_bSaveFieldTie; }
    bool isSureInput() const { return m_bSureInput; } // must not be left empty
    void setIsSureInput(bool sure) { m_bSureInput = sure; }
    bool isSureInputScroll() const { return m_bSureInputScroll; } // must not be left empty in list rows
    void setIsSureInputScroll(bool sure) { m_bSureInputScroll = sure; }
    bool isOrderBy() const { return m_bOrderBy; }
    bool isAloneLoad() const { return m_bAloneLoad; }
    bool isSearchField() const { return m_bSearchField; }
    bool isFormatData() const { return m_bIsFormatData; } // scripts read the value as it is shown

    virtual QString getDefaultString() const { return ""; }
    virtual QString reCalcProcessPeriod(const QString &value) const { return value; } // rounded as the input wants it

private:
    QString m_strDSN = "";
    QString m_strTableName = "";
    QString m_strFieldName = "";
    int m_nType = Char;
    int m_nDBIndex = 0;
    int m_nFieldLength = 0;
    bool m_bLoadField = false;
    bool m_bAutoLoad = false;
    bool m_bAutoIncrease = false;
    bool m_bSaveField = false; // as stored: true means NOT saved
    bool m_bSaveFieldTie = false;
    bool m_bSureInput = false;
    bool m_bSureInputScroll = false;
    bool m_bOrderBy = false;
    bool m_bAloneLoad = false;
    bool m_bSearchField = false;
    bool m_bIsFormatData = false;
    CStringArray m_saSubFieldList;
    QString m_strOrgDSN = "";
    QString m_strOrgTableName = "";
    QString m_strOrgFieldName = "";
    CStringArray m_saOrgSubFieldList;
    JoinDataManager m_joinDataManager;
};
