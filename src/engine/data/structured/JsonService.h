#pragma once

#include "engine/data/structured/StructDataService.h"

class QJsonValue;

// Writes requests and takes replies in JSON.
class JsonService : public StructDataService
{
public:
    using StructDataService::StructDataService;

protected:
    QString makeString(const StructDataObject &object) override;
    VariantX executeService(const StructDataObject &object, const QVariant &reply) override;

private:
    QString writeStringArray(const IStructDataNode &node) const;
    QString writeRecordArray(const IStructDataNode &node) const;
    QString writeRecord(const IStructDataNode &node, int rowIndex) const;
    QString quoted(const QString &variable, const QString &value) const;
    void bindingJsonObject(const QJsonValue &json, const StructDataObject &object, const QString &path, int rowIndex);
};
