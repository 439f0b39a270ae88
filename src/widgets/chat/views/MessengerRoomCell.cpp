#include "widgets/chat/views/MessengerRoomCell.h"

#include "foundation/io/ImageLoader.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Net.h"
#include "widgets/chat/MessengerDateLib.h"

namespace {

constexpr int LineLetters = 25; // a text of so many letters is long, and each so many more add a line
constexpr int LineStep = 20;
constexpr double WidestText = 250;
constexpr double BesideText = 170; // for the profile picture, the time and the margins
constexpr double OtherLeft = 75;
constexpr double UnloadedRow = 350;

QFont nameFont()
{
    return plat::fontNamed("Arial", 16, plat::Bold);
}

QFont textFont()
{
    return plat::systemFont(19);
}

QSizeF textBoxOf(const QString &text, double rowWidth)
{
    const double widest = qBound(40.0, rowWidth - BesideText, WidestText);
    const QSizeF natural = plat::textSize(text, textFont(), {widest, 0});
    if (text.size() < LineLetters)
        return {qMin(natural.width() + 10, widest), natural.height()};
    return {widest, qMax(natural.height(), double(text.size() / LineLetters * LineStep + 25))};
}

QSizeF pictureSizeOf(const MessengerRoomData &message, bool isSender, double rowWidth)
{
    const double widest = isSender ? rowWidth : qMax(40.0, rowWidth - BesideText);
    const int width = int(qMin(rowWidth / 2 + 50, widest));
    const QSizeF size = message.imageSize;
    return QSizeF(width, size.isEmpty() ? UnloadedRow - 40 : width / size.width() * size.height());
}

// The frame of the bubble, or of the picture in its place.
QRectF frameOf(const MessengerRoomData &message, bool isSender, double rowWidth)
{
    const QSizeF size = message.isImage ? pictureSizeOf(message, isSender, rowWidth) : message.textBox + QSizeF(15, 20);
    if (isSender)
        return {QPointF(rowWidth - size.width() - 15, 4), size};
    return {QPointF(OtherLeft, message.isUserName ? 14 + plat::lineHeight(nameFont()) : 8), size};
}

} // namespace

MessengerRoomCell::MessengerRoomCell()
    : Cell(Kind),
      m_pProfile(content->add<plat::ImageView>(QRectF(10, 10, 55, 55))),
      m_pUserName(content->add<plat::Label>()),
      m_pBubble(content->add()),
      m_pText(m_pBubble->add<plat::Label>()),
      m_pPicture(content->add<plat::ImageView>()),
      m_pTime(content->add<plat::Label>()),
      m_pReadCount(content->add<plat::Label>(QRectF(), QStringLiteral("1")))
{
    m_pProfile->setCorner(20);
    m_pProfile->setClips(true);
    m_pUserName->setFont(nameFont());
    m_pBubble->setCorner(10);
    m_pText->setFont(textFont());
    m_pText->setLines(0);
    m_pPicture->setCorner(15);
    m_pPicture->setClips(true);
    m_pTime->setFont(plat::systemFont(14));
    m_pReadCount->setFont(m_pTime->font());
}

double MessengerRoomCell::heightOf(MessengerRoomData &message, bool isSender, double width)
{
    const bool hasName = !isSender && message.isUserName;
    if (message.isImage && message.imageSize.isEmpty())
        return UnloadedRow;
    if (message.isImage)
        return int(pictureSizeOf(message, isSender, width).height() + 15) + (hasName ? 20 : 0);
    if (!message.textBox.isValid())
        message.textBox = textBoxOf(message.message, width);
    const double least = (hasName ? 80 : 50) + message.message.size() / LineLetters * LineStep;
    return qMax(least, std::ceil(frameOf(message, isSender, width).bottom()));
}

void MessengerRoomCell::show(const MessengerRoomData &message, bool isSender, bool isUnread, const QImage &profile)
{
    m_message = message;
    m_bSender = isSender;
    m_pProfile->setPicture(profile);
    m_pProfile->setHidden(isSender || !message.isProfileImage);
    m_pUserName->setText(!isSender && message.isUserName ? message.userName : QString());
    m_pBubble->setHidden(message.isImage);
    m_pBubble->setBackground(isSender ? Qt::yellow : Qt::darkGray);
    m_pText->setText(message.isImage ? QString() : message.message);
    m_pText->setColour(isSender ? Qt::black : Qt::white);
    m_pText->setAlign(Qt::AlignVCenter | (message.message.size() < LineLetters ? Qt::AlignHCenter : Qt::AlignLeft));
    m_pPicture->setHidden(!message.isImage);
    m_pTime->setText(message.isTimeStamp ? MessengerDateLib::getTimeStampFormatter(message.timeStamp) : QString());
    m_pReadCount->setHidden(!isUnread);
}

void MessengerRoomCell::loadPicture(const std::function<void(QSizeF)> &loaded)
{
    const QString address = m_message.isImage ? m_message.message : QString();
    if (!address.isEmpty() && address == m_strShownAddress && !m_message.imageSize.isEmpty())
        return;
    m_strShownAddress.clear();
    m_pPicture->setPicture({});
    const plat::Net::AppScope nobody(".chat"); // another user has chosen the address: no session of the app goes along
    ImageLoader::setImageURL(m_pPicture, QUrl(address), {}, [this, address, loaded](const QImage &picture) {
        if (picture.isNull())
            return;
        m_strShownAddress = address;
        loaded(picture.size());
    });
}

void MessengerRoomCell::layout()
{
    Cell::layout();
    const double width = bounds().width();
    m_pUserName->setFrame({OtherLeft, 10, qMax(0.0, width - OtherLeft - 10), plat::lineHeight(nameFont())});
    const QRectF frame = frameOf(m_message, m_bSender, width);
    m_pPicture->setFrame(frame);
    m_pBubble->setFrame(frame);
    m_pText->setFrame(m_pBubble->bounds().adjusted(5, 5, -5, -5));

    double bottom = frame.bottom() + 3;
    for (plat::Label *label : {m_pTime, m_pReadCount}) {
        const QSizeF size = label->text().isEmpty() ? QSizeF(0, 0) : label->textSize();
        bottom -= size.height();
        label->setFrame({QPointF(m_bSender ? frame.left() - size.width() - 10 : frame.right() + 10, bottom), size});
    }
}
