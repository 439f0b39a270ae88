#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

// What another widget does when the widget that lists it grows.
class BoundsStatus : public CObjectX
{
    STORED_CLASS(BoundsStatus, CObjectX)
public:
    enum Status { GrowHeight, MoveDown, GrowWidth, MoveRight };

    void serialize(CArchiveX &archive) override;

    const QString &properVar() const { return m_strProperVar; } // variable name of the widget that follows
    void setProperVar(const QString &name) { m_strProperVar = name; }
    int boundStatus() const { return m_nBoundStatus; }
    void setBoundStatus(int status) { m_nBoundStatus = status; }

private:
    QString m_strProperVar = "";
    int m_nBoundStatus = GrowHeight;
};
