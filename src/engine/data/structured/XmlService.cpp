#include "engine/data/structured/XmlService.h"

#include "engine/data/structured/StructDataObject.h"
#include "engine/data/structured/XmlDocument.h"
#include "foundation/text/StringLib.h"

#include <QRegularExpression>
#include <QXmlStreamWriter>

QString XmlService::makeString(const StructDataObject &object)
{
    QString text = "";
    QXmlStreamWriter writer(&text);
    // The first node is the root, and the others stand in it.
    const IStructDataNode *root = nullptr;
    for (const auto &node : object.sendStructDataList()) {
        if (root)
            writeElement(writer, *node, -1);
        else
            beginElement(writer, *(root = node.get()), -1);
    }
    if (root)
        writer.writeEndElement();
    return text;
}

void XmlService::writeElement(QXmlStreamWriter &writer, const IStructDataNode &node, int rowIndex) const
{
    beginElement(writer, node, rowIndex);
    writer.writeEndElement();
}

void XmlService::beginElement(QXmlStreamWriter &writer, const IStructDataNode &node, int rowIndex) const
{
    static const QRegularExpression s_notXml("[\\x00-\\x08\\x0B\\x0C\\x0E-\\x1F\\x{FFFE}\\x{FFFF}]");
    writer.writeStartElement(node.getKey());
    for (const auto &[name, value] : node.getAttributes())
        writer.writeAttribute(name, value);
    const QString &variable = node.getVariable();
    QString text = rowIndex < 0 || !isVariable(variable) ? resolved(variable)
                                                         : getRequestParameterValue(variable.mid(1), rowIndex);
    writer.writeCharacters(text.remove(s_notXml));
    for (const auto &child : node.getValue()) {
        if (node.getValueType() != IStructDataNode::Records) {
            writeElement(writer, *child, rowIndex);
            continue;
        }
        const int count = getRequestArrayCount(*child);
        for (int row = 0; row < count; ++row)
            writeElement(writer, *child, row);
    }
}

VariantX XmlService::executeService(const StructDataObject &object, const QVariant &reply)
{
    const QString text = reply.toString();
    const auto document = XmlDocument::parse(object.service().encodingHTML ? XmlDocument::withoutEntities(text) : text);
    if (!document)
        return {};
    bindingRoot(document->root(), object);
    applyBrowseAtomValue();
    return VariantX(QVariant::fromValue(document));
}

void XmlService::bindingRoot(const XmlNode &root, const StructDataObject &object)
{
    const QString path = root.name();
    const IStructDataNode *target = object.findReceiveStructDataNode(path);
    const bool isList = target && target->getValueType() == IStructDataNode::Records;
    if (isList)
        bindingXmlArrayObject(root.children(), object, path);
    if (target)
        bindingElement(*target, root, -1);
    if (isList)
        bindingRecordAttributes(root, object);
    else
        bindingXmlObject(root.children(), object, path, -1, target != nullptr);
}

// Fields and combo boxes take what the records right in the root say of themselves. Rows take only what stands inside.
void XmlService::bindingRecordAttributes(const XmlNode &root, const StructDataObject &object)
{
    int item = 0;
    for (const XmlNode &record : root.children()) {
        const IStructDataNode *target = object.findReceiveStructDataNode(root.name() + '.' + record.name());
        if (!target || target->getValueType() == IStructDataNode::List)
            continue;
        for (const auto &[name, variable] : target->getAttributes()) {
            if (!isInRows(variable))
                bindText(StringLib::nonString(record.attribute(name)), variable, item);
        }
        ++item;
    }
}

void XmlService::bindingXmlObject(const QList<XmlNode> &nodes, const StructDataObject &object, const QString &path,
                                  int rowIndex, bool isBound)
{
    QHash<QString, int> counts;
    QString nameBefore;
    for (const XmlNode &node : nodes) {
        const QString name = node.name();
        const int childIndex = name == nameBefore ? counts.value(name) : 0; // among its like
        ++counts[name];
        nameBefore = name;

        const QString nodePath = node.isElement() ? path + '.' + name : path; // a text belongs to its element
        const IStructDataNode *target = object.findReceiveStructDataNode(nodePath);
        const int valueType = target ? target->getValueType() : IStructDataNode::Single;
        const QList<XmlNode> children = node.children();
        if (valueType == IStructDataNode::Records) {
            bindingXmlArrayObject(children, object, nodePath);
        } else if (valueType == IStructDataNode::List) {
            bindingXmlArrayData(node, object, nodePath, rowIndex, childIndex);
            if (rowIndex >= 0)
                bindingXmlObject(children, object, nodePath, rowIndex, false);
        } else {
            if (target && (node.isElement() || !isBound))
                bindingElement(*target, node, rowIndex);
            bindingXmlObject(children, object, nodePath, rowIndex, target != nullptr);
        }
    }
}

// Each record is a row. A list that comes in several pieces goes on where it ended.
void XmlService::bindingXmlArrayObject(const QList<XmlNode> &records, const StructDataObject &object,
                                       const QString &path)
{
    beginRows(*object.findReceiveStructDataNode(path));
    if (records.isEmpty())
        return; // an empty list among the pieces of another one
    int row = path == m_parentKey ? m_nRowIndex : 0;
    for (const XmlNode &record : records) {
        const QString recordPath = path + '.' + record.name();
        if (record.isElement() && object.findReceiveStructDataNode(recordPath))
            bindingXmlObject(record.children(), object, recordPath, row++, false);
    }
    m_nRowIndex = row;
    m_parentKey = path;
}

void XmlService::bindingXmlArrayData(const XmlNode &element, const StructDataObject &object, const QString &path,
                                     int parentRow, int childIndex)
{
    const QList<XmlNode> children = element.children();
    for (const XmlNode &child : children) {
        const QString childPath = path + '.' + child.name();
        const IStructDataNode *target = child.isElement() ? object.findReceiveStructDataNode(childPath) : nullptr;
        if (target && matchConditionList(*target, child))
            bindingElement(*target, child, childIndex);
        bindingXmlObject(child.children(), object, childPath, childIndex, true);
    }
    const IStructDataNode *target = object.findReceiveStructDataNode(path);
    if (children.isEmpty() && parentRow >= 0 && target && matchConditionList(*target, element))
        bindingElement(*target, element, target->getConditionList().isEmpty() ? childIndex : parentRow);
}

void XmlService::bindingElement(const IStructDataNode &target, const XmlNode &element, int rowIndex)
{
    if (!target.getVariable().isEmpty())
        bindText(element.text(), target.getVariable(), rowIndex);
    if (!element.isElement())
        return;
    for (const auto &[name, variable] : target.getAttributes())
        bindText(StringLib::nonString(element.attribute(name)), variable, rowIndex);
}

// One of the attributes must have its value. Without conditions every element counts.
bool XmlService::matchConditionList(const IStructDataNode &target, const XmlNode &element)
{
    for (const auto &[name, value] : target.getConditionList()) {
        const QString wanted = isVariable(value) ? value.mid(1) : value;
        if (!wanted.isEmpty() && element.attribute(name) == wanted)
            return true;
    }
    return target.getConditionList().isEmpty();
}
