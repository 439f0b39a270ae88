#pragma once

#include <QString>

class CArchiveX;
class VudirERer;

// One comparison in front of a process entry.
class ProcessEventCondition
{
public:
    enum Comparison { Equal, Greater, GreaterOrEqual, Less, LessOrEqual, NotEqual };
    enum Join { And = 2, Or = 3 }; // to the next condition; any other number ends the expression

    ProcessEventCondition() = default;
    explicit ProcessEventCondition(const QStringList &conditions); // the five texts of an old-form action
    static int getConvertConditionType(const QString &sign);       // "=", ">", ">=" ...

    void serialize(CArchiveX &archive);
    bool compare(VudirERer &document) const;

    int AdditionalType() const { return m_nAndOrType; }
    void setAdditionalType(int join) { m_nAndOrType = join; }

private:
    QString m_strSource = "";
    QString m_strConvertSource = "";
    QString m_strValue = "";
    QString m_strConverValue = "";
    int m_nConditionType = Equal;
    int m_nAndOrType = 0;
};
