#pragma once

#include "platform/core/Calls.h"

#include <memory>

class CAtom;

// Signs the device in for a chat widget, with a token that the relay issues.
class MessengerFIRAuth : public std::enable_shared_from_this<MessengerFIRAuth>
{
public:
    explicit MessengerFIRAuth(const CAtom &messenger) : m_messenger(messenger) {}

    void signInMessenger(); // now, and whenever the device is signed out

private:
    void stateChanged();
    QString getCustomToken() const; // blocks; "" without one
    bool isJapanese() const;

    const CAtom &m_messenger; // the widget that owns this object
    bool m_bLoging = false;   // this object has signed the device in
    plat::Calls m_calls;
};
