import { Box } from '@mui/material';
import { validateURL } from '../../../common/ProductVideo.ts';

/** Where the players of the platforms are; the id of a video follows. */
const PLAYERS = {
  youtube: 'www.youtube.com/embed/',
  vimeo: 'player.vimeo.com/video/',
  facebook: 'www.facebook.com/video/embed?video_id=',
  dailymotion: 'www.dailymotion.com/embed/video/',
  wistia: 'fast.wistia.net/embed/iframe/',
};

/** The address of the player for the video that a link leads to; empty when there is none. */
export function playerAddress(link: string) {
  const { videoId, platform } = validateURL(link);
  return platform && videoId && `https://${PLAYERS[platform]}${encodeURIComponent(videoId)}`;
}

/** The platform's own player. It can use its own data and nothing of the application's. */
export const VideoPlayer = ({ address, title, height }: { address: string; title: string; height: string }) => (
  <Box
    component="iframe"
    key={address}
    title={title}
    src={address || undefined}
    sandbox="allow-scripts allow-same-origin allow-popups allow-presentation"
    referrerPolicy="strict-origin" // players refuse to start for somebody unknown
    sx={{ display: 'block', width: '100%', height, border: 0, bgcolor: 'black' }}
  />
);
