#pragma once

#include "engine/widget/CAtom.h"

// Shows a document of the app, as far as the web engine can. It is loaded when the widget is first seen.
class ExternDocumentViewerAtom : public CAtom
{
    STORED_CLASS(ExternDocumentViewerAtom, CAtom)
public:
    void initControl() override;
    void drawItem() override;

private:
    void showRefusal();
    void showDocument(const QString &relativePath);
};
