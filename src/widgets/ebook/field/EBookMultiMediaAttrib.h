#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

#include <QSizeF>

class EBookImageAttrib;
class EBookMediaAttrib;
class EBookTextAttrib;

// The record of the multimedia field, with those of the widgets that show its content.
class EBookMultiMediaAttrib : public InputScndAttrib
{
    STORED_CLASS(EBookMultiMediaAttrib, InputScndAttrib)
public:
    enum Trimming { Resize, CutCentre }; // any other makes no thumbnail

    EBookMultiMediaAttrib();
    void serialize(CArchiveX &archive) override;
    bool isReadOnly() const override { return m_bOnlyShows; }

    bool autoUpLoad = false; // the field's files are kept on the app's server
    bool autoFolder = false; // the files lie in a folder named after their kind
    QString thumbnailDBFieldName;
    bool createThumbnail = false;
    QSizeF thumbnailSize{0, 0};
    int trimmingType = Resize;
    bool isSubText = false; // the field has a caption
    int subTextPos = 0;     // 0: above the content, else below

    std::shared_ptr<EBookTextAttrib> textAttrib;
    std::shared_ptr<EBookImageAttrib> imageAttrib; // null: the file names an unknown kind
    std::shared_ptr<EBookMediaAttrib> mediaAttrib;

private:
    bool m_bOnlyShows = false;
};
