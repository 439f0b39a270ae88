#pragma once

#include "engine/widget/bases/LandAttrib.h"

// A named column, or row, of a script's table.
class StructureGridItem : public CObjectX
{
    STORED_CLASS(StructureGridItem, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    const QString &parameterName() const { return m_strParameterName; }

private:
    QString m_strParameterName;
    QString m_strDefaultValue;
};

// The record of a script's table: its items, and how they lie in it.
class StructureGridAttrib : public LandAttrib
{
    STORED_CLASS(StructureGridAttrib, LandAttrib)
public:
    enum Mode { ItemsAreRows = 1, ItemsAreColumns = 2 }; // any other: columns, which services cannot fill

    void serialize(CArchiveX &archive) override;

    int parameterMode() const { return m_nParameterMode; }
    int itemCount() const { return m_ltParameterList.getSize(); }
    int getIndexWithItemName(const QString &name) const; // -1: none

private:
    int m_nParameterMode = 0;
    CObArray m_ltParameterList;
};
