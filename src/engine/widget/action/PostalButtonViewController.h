#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

struct PostalAddress;

// The full screen on which a button lets the user look for a postal address.
class PostalButtonViewController : public plat::Controller, public plat::BackKeyTaker
{
public:
    explicit PostalButtonViewController(bool isHorizonalView) : m_bHorizonalView(isHorizonalView) {}
    std::function<void(const PostalAddress &)> completePostal; // the screen closes after this call

    void loadView() override;
    int orientations() const override; // the screen stays as it opened
    void backKeyPressed() override { dismiss(true); }

private:
    bool m_bHorizonalView;
};
