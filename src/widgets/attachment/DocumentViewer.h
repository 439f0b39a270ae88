#pragma once

#include "platform/screen/Keys.h"
#include "platform/view/View.h"

class CDocInfo2;

// Shows an attached document on the whole screen, from a temporary file, until its button is tapped.
class DocumentViewer : public plat::View, public plat::BackKeyTaker
{
public:
    static DocumentViewer *open(const CDocInfo2 &document, plat::View &parent); // nullptr: the file cannot be written

    DocumentViewer(const QRectF &frame, const QString &path, const QByteArray &bytes);
    ~DocumentViewer() override; // removes the file
    void backKeyPressed() override { remove(); }

private:
    QString m_strPath;
};
