/*
 * Writes the records of the message and login widgets as bare values, so the order of the calls is
 * the format.
 */
#include "samples/widgets/Socials.h"

namespace sample {

void MessageAttrib::fields(Archive &archive) const
{
    LabelAttrib::fields(archive);
    archive.int32(messageType).text(receiver).text(cc).text(bcc).text(subject).text(content).text(attach);
}

void SNSLoginAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.int32(oauthKind).text(clientId).text(clientSecret).text(redirectUrl).int32(displayType).text(tokenVar);
    archive.text(profileId).text(profileName).text(profileNickname).text(profileEmail).text(profileImageUrl);
    archive.text(scope);
    // The image key stands before the four closing texts, not at the end: below version 100 the
    // scope is followed by those texts at once.
    if (archive.version("__SNSLoginAttrib") >= 100)
        archive.int32(imageKey);
    archive.text("").text("").text("").text("");
}

WidgetList socialWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<MessageAtom>());
    all.push_back(std::make_shared<SNSLogin>());
    return all;
}

} // namespace sample
