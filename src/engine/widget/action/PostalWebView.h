#pragma once

#include "engine/widget/WidgetPage.h"

class CAtom;
struct PostalButtonInfo;

// What the user found on the page.
struct PostalAddress
{
    QString postalCode = "";
    QString address = "";
    QString extraAddress = ""; // such as the name of the building

    void setResult(const CAtom &atom, const PostalButtonInfo &targets) const; // into widgets of the atom's form
};

// The web page on which the user looks for a postal address.
class PostalWebView : public WidgetPage
{
public:
    explicit PostalWebView(const QRectF &frame);
    std::function<void(const PostalAddress &)> completePostal; // each time when the user chooses an address
};
