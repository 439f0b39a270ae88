#pragma once

#include "engine/data/structured/StructDataService.h"

// Sends the file of a picture or attachment, and gives a file that came to such widgets.
class FileService : public StructDataService
{
public:
    using StructDataService::StructDataService;

    QString uploadImageFile(const StructDataObject &object) const; // the reply; "-1": failed
    VariantX executeService(const StructDataObject &object, const QVariant &reply) override;
};
