#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// What the designer set for a multimedia widget.
class CMultiMediaAttrib : public InputScndAttrib
{
    STORED_CLASS(CMultiMediaAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    bool isDescriptionAdd() const { return m_design.isDescriptionAdd; } // the value is JSON
    bool isAutoSubFolder() const { return m_design.isAutoSubFolder; }   // each kind of file has its own folder
    bool isEditable() const { return m_design.wndReadOnly == QLatin1String("0"); }

private:
    struct Design
    {
        bool isTunmbnailCreate = false;
        bool isDescriptionAdd = false;
        QString savePath;
        QString thumnailMaxSize;
        QString wndReadOnly;
        int imageStretch = 0;
        int descriptionPosition = 0;
        bool isAutoSubFolder = false;
        bool isAutoUpload = false;
        QString strTempVar2;
        QString strTempVar3;
    };

    Design m_design;
};
