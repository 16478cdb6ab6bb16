#pragma once
#include <string>

namespace Vantor::Cubora {

// The game's pages on the web. Each may be empty.
struct SocialViewModel {
    std::string FacebookUri, TwitterUri, InstagramUri, RedditUri, QuoraUri, YoutubeUri, VkUri, ForumUri, WikiUri,
        WebsiteUri, SupportUri, PublisherUri;
};

}  // namespace Vantor::Cubora
