/*
 * Pairs one key with one value, both kept as variants; the setters take an AnyObject and the
 * getters hand out references to the members.
 */
#pragma once

#include "foundation/containers/AnyObject.h"

// One key and its value.
class CMapEntry : public ISerializeX
{
    STORED_CLASS(CMapEntry, ISerializeX)
public:
    void serialize(CArchiveX &archive) override;

    const QVariant &key() const { return m_key; }
    void setKey(const AnyObject &key) { m_key = key; }
    const QVariant &value() const { return m_value; }
    void setValue(const AnyObject &value) { m_value = value; }

private:
    QVariant m_key;
    QVariant m_value;
};
