/** A link to a video on one of the platforms that a product can show. */
export type ProductVideo = {
  readonly isValid: boolean;
  readonly videoId: string;
  readonly platform: '' | 'youtube' | 'facebook' | 'vimeo' | 'dailymotion' | 'wistia';
  readonly thumbnailUrl: string;
};

/** A check of the links of one platform. The pattern is that of a link without its scheme; its group is the id. */
const check =
  (platform: ProductVideo['platform'], pattern: RegExp, thumbnail: (id: string) => string) =>
  (link: string): ProductVideo => {
    const videoId = pattern.exec(link.trim().replace(/^(?:https?:)?\/\//i, ''))?.[1] ?? '';
    return { isValid: !!videoId, videoId, platform, thumbnailUrl: `https://${thumbnail(videoId)}` };
  };

/** The check for links that contain one of these words. */
export const VIDEO_CHECKS = [
  [
    /youtube|youtu\.be/i,
    check(
      'youtube',
      /^(?:www\.|m\.)?(?:youtube(?:-nocookie)?\.com|youtu\.be)\/(?:\w+\?(?:\S*&)?v=|(?:embed|v|shorts|live)\/)?([\w-]{11})(?![\w-])\S*$/i,
      (id) => `img.youtube.com/vi/${id}/hqdefault.jpg`,
    ),
  ],
  [
    /vimeo/i,
    check(
      'vimeo',
      /^(?:www\.)?(?:player\.)?vimeo\.com\/(?:channels\/(?:\w+\/)?|groups\/[^/]+\/videos\/|video\/)?(\d+)\/?(?:\?\S*)?$/i,
      (id) => `vumbnail.com/${id}.jpg`,
    ),
  ],
  [
    /facebook|fb\.watch/i,
    check(
      'facebook',
      /^(?:[\w-]+\.)*(?:facebook|fb)\.(?:com|watch)\/(?:\S*[?&](?:v|story_fbid)=|(?:[^\s/?]+\/)*(?!watch\b))([\w.-]+)\/?(?:[?&#]\S*)?$/i,
      (id) => `graph.facebook.com/${id}/picture`,
    ),
  ],
  [
    /dailymotion|dai\.ly/i,
    check(
      'dailymotion',
      /^(?:www\.)?(?:dailymotion\.com\/video|dai\.ly)\/([a-zA-Z\d]+)(?:\?\S*)?$/i,
      (id) => `www.dailymotion.com/thumbnail/video/${id}`,
    ),
  ],
  [
    /wistia/i,
    check(
      'wistia',
      /^(?:[\w-]+\.)*(?:wistia\.(?:com|net)|wi\.st)\/(?:medias|embed)\/+(?:iframe\/|medias\/)?(\w+)(?:[;?]\S*)?$/i,
      (id) => `embed.wistia.com/deliveries/${id}/hqdefault.jpg`,
    ),
  ],
] as const;

/** What the video is that a link leads to, as far as the link tells. */
export const validateURL = (link: string): ProductVideo =>
  VIDEO_CHECKS.find(([word]) => word.test(link))?.[1](link) ?? {
    isValid: false,
    videoId: '',
    platform: '',
    thumbnailUrl: '',
  };
