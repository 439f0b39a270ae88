#pragma once

#include "foundation/archive/ISerializeX.h"

// What QPointer is for views: a pointer to a widget that others own, nullptr once that widget has gone.
template <class T> class WeakPointer
{
public:
    WeakPointer(T *atom = nullptr) : m_atom(atom)
    {
        if (atom)
            m_owner = atom->weak_from_this();
        m_bShared = !m_owner.expired();
    }

    T *get() const
    {
        if (!m_atom || (m_bShared && m_owner.expired()) || m_atom->hasLeft())
            return nullptr;
        return m_atom;
    }
    operator T *() const { return get(); }
    T *operator->() const { return get(); }

private:
    T *m_atom;
    std::weak_ptr<const ISerializeX> m_owner;
    bool m_bShared = false; // false: no shared_ptr tells when the widget goes
};
