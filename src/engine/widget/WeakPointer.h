#pragma once

#include "foundation/ISerializeX.h"

// What QPointer is for views: a pointer to an engine object that others own, nullptr once that object has gone.
template <class T> class WeakPointer
{
public:
    WeakPointer(T *object = nullptr) : m_object(object)
    {
        if (object)
            m_owner = object->weak_from_this();
        m_bShared = !m_owner.expired();
    }

    T *get() const { return m_bShared && m_owner.expired() ? nullptr : m_object; }
    operator T *() const { return get(); }
    T *operator->() const { return get(); }

private:
    T *m_object;
    std::weak_ptr<const ISerializeX> m_owner;
    bool m_bShared = false; // false: no shared_ptr tells when the object goes
};
