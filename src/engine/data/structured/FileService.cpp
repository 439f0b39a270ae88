#include "engine/data/structured/FileService.h"

#include "engine/data/structured/StructDataObject.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/StructDataWidgets.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/HttpLib.h"
#include "foundation/text/URLEncoding.h"

QString FileService::uploadImageFile(const StructDataObject &object) const
{
    const QString parameters = makeRequestParameters(object);
    if (parameters.isNull())
        return "-1";
    QString fieldName = "";
    QString fileName = "";
    QByteArray bytes;
    for (const auto &node : object.sendStructDataList()) {
        if (!isVariable(node->getVariable()))
            continue;
        const QString name = node->getVariable().mid(1);
        const CAtom *atom = atomInSelectedRow(findAtom(name));
        if (isA(atom, AtomKind::Scan)) {
            fieldName = name;
            fileName = name + ".png";
            bytes = atom->getImageData();
        } else if (isA(atom, AtomKind::LumoAttach)) {
            const auto *owner = dynamic_cast<const RecordFileOwner *>(atom);
            fieldName = name;
            bytes = owner ? owner->recordFile().bytes : QByteArray();
        } else {
            fileName = getRequestParameterValue(name);
        }
    }
    if (!isCalledDirectly(object))
        return HttpLib().upload(getProxyAddress(object, parameters, "") + "&_fu=true", parameters, fieldName, fileName,
                                bytes);
    const QString address = getRequestURL(object) + (parameters.isEmpty() ? "" : "?") + parameters;
    return HttpLib().upload(URLEncoding::escapedAddress(address), fieldName, fileName, bytes);
}

VariantX FileService::executeService(const StructDataObject &object, const QVariant &reply)
{
    const auto picture = std::make_shared<ImageServer>(getDocument());
    VariantX result;
    result.setValueWithCObjectX(picture);
    if (!reply.isValid())
        return result; // the download failed: the form keeps what it shows
    const QByteArray bytes = reply.toByteArray();
    picture->setLongBinary(bytes);
    for (const auto &node : object.receiveStructDataList()) {
        if (StructDataFile *file = findFile(*node)) {
            auto *atom = dynamic_cast<CAtom *>(file);
            file->setFileData(bytes);
            atom->refresh();
        }
    }
    return result;
}
