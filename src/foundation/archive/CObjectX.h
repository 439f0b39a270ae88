#pragma once

#include "foundation/archive/ISerializeX.h"

#include <QString>

// The root of the engine's own objects. The reference count frees no memory: the call that brings it back to 0 runs
// uninitialize(), where subclasses drop what they hold.
class CObjectX : public ISerializeX
{
    STORED_CLASS(CObjectX, ISerializeX)
public:
    void serialize(CArchiveX &) override {}
    bool isKindOf(const StoredClass &type) const override;

    virtual bool initialize(ISerializeX *) { return true; }
    virtual bool uninitialize() { return true; }
    virtual QString toString() const { return ""; }

    qint64 addRef() { return m_lRefCnt++; } // answers the count as it was
    qint64 releaseRef();                    // answers the count as it was
    qint64 refCnt() const { return m_lRefCnt; }
    void setRefCnt(qint64 count) { m_lRefCnt = count; }

private:
    qint64 m_lRefCnt = 0;
};
