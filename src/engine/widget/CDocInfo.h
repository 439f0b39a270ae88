#pragma once

#include <QString>

class CArchiveX;

// Says which field's value a document is attached to.
class CDocInfo
{
public:
    virtual ~CDocInfo() = default;
    virtual void serialize(CArchiveX &archive); // writes or reads

    const QString &docNum() const { return m_strDocNum; } // first the widget's variable name, then its value
    void setDocNum(const QString &number) { m_strDocNum = number; }
    const QString &table() const { return m_strTable; }
    void setTable(const QString &table) { m_strTable = table; }
    const QString &field() const { return m_strField; }
    void setField(const QString &field) { m_strField = field; }

protected:
    static constexpr const char *VersionKey = "__DocInfo2";
    static constexpr int Version = 100;
    static void serializeText(CArchiveX &archive, QString &text);

private:
    QString m_strUrl;
    QString m_strDocNum;
    QString m_strTable;
    QString m_strField;
    QString m_strDocInfoField;
};
