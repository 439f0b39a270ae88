#pragma once

#include "engine/script/objects/ExeServer.h"

// A script object with rows or columns, which the script counts from 0 or from 1.
class CDataServer : public ExeServer
{
public:
    explicit CDataServer(bool oneBase) : m_bOneBase(oneBase) {}

    bool isOneBase() const { return m_bOneBase; }
    int getRealIndex(int position) const { return m_bOneBase && position > 0 ? position - 1 : position; }
    int getRealReturnIndex(int index) const { return m_bOneBase && index >= 0 ? index + 1 : index; }

private:
    bool m_bOneBase;
};
