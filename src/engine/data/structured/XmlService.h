#pragma once

#include "engine/data/structured/StructDataService.h"

class QXmlStreamWriter;
class XmlNode;

// Writes requests and takes replies in XML.
class XmlService : public StructDataService
{
public:
    using StructDataService::StructDataService;

protected:
    QString makeString(const StructDataObject &object) override;
    VariantX executeService(const StructDataObject &object, const QVariant &reply) override;

private:
    void beginElement(QXmlStreamWriter &writer, const IStructDataNode &node, int rowIndex) const;
    void writeElement(QXmlStreamWriter &writer, const IStructDataNode &node, int rowIndex) const;

    void bindingRoot(const XmlNode &root, const StructDataObject &object);
    void bindingRecordAttributes(const XmlNode &root, const StructDataObject &object);
    // isBound: the element around these nodes has handed on its text already
    void bindingXmlObject(const QList<XmlNode> &nodes, const StructDataObject &object, const QString &path,
                          int rowIndex, bool isBound);
    void bindingXmlArrayObject(const QList<XmlNode> &records, const StructDataObject &object, const QString &path);
    void bindingXmlArrayData(const XmlNode &element, const StructDataObject &object, const QString &path, int parentRow,
                             int childIndex);
    void bindingElement(const IStructDataNode &target, const XmlNode &element, int rowIndex);
    static bool matchConditionList(const IStructDataNode &target, const XmlNode &element);

    QString m_parentKey; // the list of records that was bound last
    int m_nRowIndex = 0; // its next row
};
