#pragma once

#include "platform/controls/ImageView.h"

// The picture of a row, which comes from the web in the background. Until then, and when it fails, its place is empty.
class BoardPicture : public plat::ImageView
{
public:
    using ImageView::ImageView;

    void showAddress(const QString &value); // any other value shows nothing

private:
    QString m_strValue;
};
